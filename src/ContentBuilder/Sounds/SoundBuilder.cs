using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;
using Brambello.Engine.Sound;

namespace Brambello.ContentBuilder.Sounds;

/// <summary>Plays a sound text and packs what is heard: the same bytes for the same text.</summary>
public static class SoundBuilder
{
    public static void Build(SourceFile source, Output output, Problems problems)
    {
        if (Build(source.File, problems) is { } sound)
            output.Add($"sounds/{source.Path}.sound", source.BuiltIn, AssetKind.Sound, sound);
    }

    /// <summary>Makes the file that a <see cref="Clip"/> reads; null when the text has mistakes, which <paramref name="problems"/> then holds.</summary>
    public static byte[]? Build(string file, Problems problems) =>
        SoundText.Read(file, problems) is { } score ? Adpcm.Pack(score.Rate, score.Stereo ? 2 : 1, Synth.Render(score)) : null;
}
