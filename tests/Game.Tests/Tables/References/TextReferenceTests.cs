using System.Reflection;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class TextReferenceTests : RealTablesTest
{
    private const int FirstText = 1000000, FirstSystemSound = 110000000;

    /// <summary>Constants that are as large as text ids but name no text.</summary>
    private static readonly string[] others = ["FirstSystemText", "FirstText", "LastText", "Captions", "mRemainMaxTime"];

    [Fact]
    public void The_texts_that_code_shows_exist()
    {
        Load();
        var constants = typeof(TextId).Assembly.GetTypes()
            .SelectMany(static type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(static field => field.IsLiteral && !others.Contains(field.Name));
        foreach (var constant in constants)
            if (constant.GetRawConstantValue() is int and >= FirstText and < FirstSystemSound and var id)
                Text($"{constant.DeclaringType!.Name}.{constant.Name}", id);
        Assert.Empty(Faults);
    }
}
