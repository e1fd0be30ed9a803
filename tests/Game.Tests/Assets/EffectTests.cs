using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core.Pools;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Assets;

public sealed class EffectTests : AssetTest
{
    private const int Pooled = 1, Single = 2, Endless = 3, Lost = 4;

    private static EffectManager Effects => EffectManager.Instance;

    public EffectTests()
    {
        OpenBuiltIn(
            ("tables/effect", "index,animEvent,lifeTime,fe,be,bundle,poolCount,fxSound,attach,fxResource\n" +
                "1,0,1.5,0,0,1,3,0,0,spark.prefab\n2,0,1,0,1,0,0,0,0,ring\n3,0,0,0,0,0,2,0,0,ring\n4,0,0,0,1,0,1,0,0,lost\n"),
            ("effects/templates/ring", "<group/>"));
        Pack("effects", ("effects/templates/spark.prefab", "<group/>"));
        Bundles.LoadFileAssetBundle("effects");
        GameTableManager.Instance.AddTableFromResources<EffectTable>("effect.csv");
    }

    [Fact]
    public void A_pool_lends_without_limit_and_keeps_as_many_as_it_began_with()
    {
        Effects.AddPool(Pooled, null);
        Effects.AddPool(null, 9, Pooled); // it has one already
        var pool = Effects.GetPool(Pooled)!;
        var lent = Enumerable.Range(0, 5).Select(_ => Effects.GetPoolOrInstanceObject(Pooled)!).ToList();
        Assert.Equal((5, 0), (lent.Distinct().Count(effect => effect.Shown), pool.GetPoolCount()));
        Seconds(1.4);
        Assert.All(lent, effect => Assert.True(effect.Shown));
        Seconds(0.2);
        Assert.Equal((3, 2), (pool.GetPoolCount(), lent.Count(effect => effect.Destroyed)));
    }

    [Fact]
    public void Effects_without_a_pool_lie_where_they_are_asked_for_else_on_the_board()
    {
        var (parent, board) = (SceneWorld.AddRoot("parent"), SceneWorld.AddRoot("board"));
        Effects.RegistFxFools(board);
        Effects.AddPool(Pooled, null);
        Assert.Equal("board/1", Effects.GetPoolOrInstanceObject(Pooled, parent)!.Parent!.ToString());
        var effect = Effects.GetPoolOrInstanceObject(Single, parent, new Vector3(1, 2, 3))!;
        Assert.Equal((parent, new(1, 2, 3)), (effect.Parent, effect.LocalPosition));
        Assert.Equal(board, Effects.GetPoolOrInstanceObject(Single)!.Parent);
        board.Destroy();
        Assert.Equal(Effects.Node, Effects.GetPoolOrInstanceObject(Pooled)!.Parent);
        Effects.AddPool(Pooled, null);
        Assert.Equal(Effects.Node, Effects.GetPool(Pooled)!.Node.Parent);
        Assert.Equal(3, Effects.GetPool(Pooled)!.GetPoolCount());
    }

    [Fact]
    public void Endless_effects_stay_until_they_are_taken_back()
    {
        Effects.AddPool(Endless, null);
        var effect = Effects.GetPoolOrInstanceObject(Endless)!;
        Seconds(10);
        Assert.True(effect.Shown);
        Effects.EffectPoolReset();
        Assert.False(effect.Shown);
        Assert.Same(effect, Effects.GetPoolOrInstanceObject(Endless));
        Effects.Clear();
        Assert.True(effect.Destroyed);
        Assert.Null(Effects.GetPool(Endless));
    }

    [Fact]
    public void An_effect_that_is_missing_gives_nothing()
    {
        Effects.AddPool(Lost, null);
        Assert.NotNull(Effects.GetPool(Lost));
        Assert.Null(Effects.GetPoolOrInstanceObject(Lost));
        Assert.Null(Effects.GetPoolOrInstanceObject(99));
        Assert.Null(Effects.GetPoolOrInstanceObject(0));
        Assert.Null(EffectManager.CreateSkillEffectTemplate(99, null));
    }

    [Fact]
    public void A_random_look_stays_and_disturbs_no_other_chance()
    {
        Run.Set(new RandomSource(1));
        var node = SceneWorld.AddRoot("fish");
        var looks = node.Add<TargetingRandom>();
        for (int i = 0; i < 5; i++)
            looks.mObjects.Add(node.AddChild($"{i}"));
        var chosen = Choose();
        for (int i = 0; i < 5; i++)
            Assert.Same(chosen, Choose());
        Assert.Equal(new RandomSource(1).Next(0, 1000), RandomSource.Instance.Next(0, 1000));

        Node Choose()
        {
            node.Active = false;
            node.Active = true;
            return Assert.Single(looks.mObjects, look => look.Active);
        }
    }

    [Fact]
    public void A_running_picture_begins_anew_where_it_stood()
    {
        var sprite = SceneWorld.AddRoot("water").Add<SpriteRenderer>();
        sprite.Material.TextureOffset = new(0.5f, 0);
        var water = sprite.Node.Add<MaterialMoveUV>();
        (water.mRenderer, water.mUVx) = (sprite, 0.25f);
        Seconds(2);
        Assert.Equal(1, sprite.Material.TextureOffset.X, 0.001f);
        sprite.Node.Active = false;
        sprite.Node.Active = true;
        Assert.Equal(0.5f, sprite.Material.TextureOffset.X);
    }

    [Fact]
    public void An_effect_ends_after_its_own_time()
    {
        var effect = SceneWorld.AddRoot("effect").Add<AutoKillSkillObject>();
        effect.mLifeTime = 0.5f;
        Seconds(0.4);
        Assert.False(effect.Node.Destroyed);
        Seconds(0.3);
        Assert.True(effect.Node.Destroyed);
        Assert.False(effect.Node.IsPoolObject());
    }
}
