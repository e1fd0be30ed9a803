using Brambello.Engine.Animation;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Assets;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Flow;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Core;

namespace Brambello.Game.Tests.Assets;

/// <summary>The game's own effects, as they are packed.</summary>
public sealed class EffectContentTests : RunTest
{
    [Fact]
    public void Every_effect_of_the_table_plays_to_its_end()
    {
        string content = Path.Combine(AppContext.BaseDirectory, "content");
        Run.Set(new FileRoots { PackageAssets = content });
        var (world, problems) = (new SceneWorld(), new List<string>());
        world.Assets.OpenBuiltIn(Archive.Open(content + "/resources"));
        TemplateElements.AddTo(world.Builder);
        world.Templates.Problem = (file, line, message) => problems.Add($"{file}({line}): {message}");
        foreach (string bundle in new[] { "tables", "effects" })
            AssetBundleManager.Instance.LoadFileAssetBundle(bundle);
        GameTableManager.Instance.LoadEffectTable();
        world.AddRoot("camera").Add<Camera>();

        foreach (var row in GameTableManager.Instance.FindTable<EffectTable>()!)
        {
            var effect = EffectManager.Instance.GetPoolOrInstanceObject(row.index);
            Assert.True(effect is not null, $"Effect {row.index} has no template {row.fxResource}.");
            var animators = effect.GetAllBelow<Animator>();
            Assert.Equal(animators.Count, animators.Select(animator => animator.Node).Distinct().Count());
            if (row.lifeTime <= 0)
                continue;

            world.Frame(1 / 60.0);
            bool endless = effect.GetAllBelow<ParticleRenderer>().Any(particles => particles.Rate > 0 && particles.Duration <= 0);
            for (double time = 0; time < row.lifeTime - 0.04; time += 1 / 60.0)
                world.Frame(1 / 60.0);
            Assert.True(endless || !effect.GetAllBelow<ParticleRenderer>().Any(particles => particles.IsPlaying), $"Effect {row.index} is cut off.");
        }

        Assert.Empty(problems);
        Assert.Empty(Errors);
    }
}
