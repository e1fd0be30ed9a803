using Brambello.Engine.Widgets;

namespace Brambello.Game.Tools.Simulator.Panels;

/// <summary>The entries of a choice list in their order, each with the value that it stands for.</summary>
internal sealed class Choices<T>(params (string Text, T Value)[] entries) where T : struct, Enum
{
    public void Fill(ChoiceList list, T chosen)
    {
        list.Clear();
        foreach (var (text, _) in entries)
            list.Add(text);
        Choose(list, chosen);
    }

    public void Choose(ChoiceList list, T value) => list.Value = Array.Find(entries, entry => entry.Value.Equals(value)).Text ?? list.Value;

    public T Chosen(ChoiceList list) => Array.Find(entries, entry => entry.Text == list.Value).Value;
}
