using System.Globalization;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Tools.Simulator.Panels;

/// <summary>In the simulator's inputs, whatever is no whole number reads as 0.</summary>
internal static class NumberInputs
{
    public static int Number(this TextInput input) => Number(input.Value);

    public static int Number(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : 0;

    public static void Show(this TextInput input, int number) => input.Value = number.ToString(CultureInfo.InvariantCulture);
}
