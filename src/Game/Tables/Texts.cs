namespace Brambello.Game.Tables;

/// <summary>A text that is built into the game.</summary>
public struct ResourceTextTable
{
    public int index;
    public string text;
}

/// <summary>A text in the archives.</summary>
public struct TextTable
{
    public int index;
    public string text;
}

/// <summary>The fonts of a language.</summary>
public struct ResourceFontTable
{
    public int index;
    public string text, font_num, font_label, font;
}

/// <summary>A word that names and chat must not hold.</summary>
public struct FilterTable
{
    public int index;
    public string text;
}

/// <summary>A country whose players are asked for their consent.</summary>
public struct EuropeTable
{
    public int index;
    public string code, country;
}
