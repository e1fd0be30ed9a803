namespace Brambello.Engine.Platform;

/// <summary>Keeps a text in memory; a window puts the desktop's clipboard in its place.</summary>
public class Clipboard
{
    /// <summary>Empty when it holds no text.</summary>
    public virtual string Text { get; set; } = "";
}
