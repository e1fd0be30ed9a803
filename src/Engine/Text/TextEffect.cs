namespace Brambello.Engine.Text;

public enum TextEffect { None, Shadow, Outline }
