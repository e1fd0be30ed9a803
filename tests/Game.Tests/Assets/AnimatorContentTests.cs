using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using Brambello.Engine.Assets;
using Brambello.Engine.Scenes;
using Brambello.Game.Flow;
using Brambello.Game.Tests.Core;

namespace Brambello.Game.Tests.Assets;

/// <summary>The game's own animators, as they are packed.</summary>
public sealed class AnimatorContentTests : RunTest
{
    /// <summary>Nothing else tells a misspelt condition: its state is never entered.</summary>
    [Fact]
    public void Every_condition_is_a_word_of_the_code()
    {
        var world = new SceneWorld();
        PackedContent.Open(world);
        var words = WordsOf(typeof(SceneWorld)).Concat(WordsOf(typeof(TemplateElements))).ToHashSet();

        var unknown = from name in world.Assets.Names(AssetKind.Animator)
                      from parameter in world.Animators.Find(name)!.Parameters
                      where !words.Contains(parameter.Name)
                      select $"{name}: {parameter.Name}";
        Assert.Empty(unknown);
    }

    /// <summary>The texts that stand in the code of a project.</summary>
    private static IEnumerable<string> WordsOf(Type type)
    {
        using var file = new PEReader(File.OpenRead(type.Assembly.Location));
        var code = file.GetMetadataReader();
        for (var at = MetadataTokens.UserStringHandle(1); !at.IsNil; at = code.GetNextHandle(at))
            yield return code.GetUserString(at);
    }
}
