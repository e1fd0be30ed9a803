using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Events.Bingo;

/// <summary>The bubble that tells a sign's quest for a moment.</summary>
public sealed class UIBingoExplain : Component
{
    private const double Seconds = 2;

    public Label? mExplainLabel;

    public void Open(string text, Vector3 position)
    {
        // Hiding the bubble ends the wait of an earlier tap.
        Close();
        Node.Active = true;
        Node.Position = position;
        mExplainLabel.SetText(text);
        Start(CloseLater());
    }

    public void Close() => Node.Active = false;

    private IEnumerator<Wait> CloseLater()
    {
        yield return Seconds;
        Close();
    }
}
