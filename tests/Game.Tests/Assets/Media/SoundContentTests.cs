using System.Numerics;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Files;
using Brambello.Engine.Scenes;
using Brambello.Game.Assets;
using Brambello.Game.Assets.Media;
using Brambello.Game.Flow;
using Brambello.Game.Puzzle;
using Brambello.Game.Stage;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Core;

namespace Brambello.Game.Tests.Assets.Media;

/// <summary>The game's real sounds.</summary>
public sealed class SoundContentTests : RunTest
{
    private readonly SceneWorld world;

    private static GameTableManager Tables => GameTableManager.Instance;

    public SoundContentTests()
    {
        world = new();
        world.Assets.OpenBuiltIn(Archive.Open(new FileRoots().BuiltIn));
        Tables.AddTableFromResources<ResourceSoundData>("sound.csv");
        foreach (string archive in (string[])["tables", "sounds"])
            AssetBundleManager.Instance.LoadFileAssetBundle(archive);
        Tables.AddTable<SoundData>("sound.csv");
        SoundManager.Instance.Initialize();
    }

    [Fact]
    public void Every_row_of_the_sound_tables_can_be_heard()
    {
        var rows = Tables.FindTable<SoundData>()!.Cast<SoundInfoData>().Concat(Tables.FindTable<ResourceSoundData>()!.Cast<SoundInfoData>());
        Assert.Empty(rows.Where(row => SoundManager.Instance.PlaySound(row) is null).Select(row => row.Name));
    }

    /// <summary>The popup that announces the bonus begins its music, and the board ends it.</summary>
    [Fact]
    public void The_music_of_the_bonus_ends_with_it()
    {
        var music = SoundManager.Instance.PlaySound(SoundManager.mAwardBgmSound)!.mAudio!;
        var board = new StagePuzzleServices();

        object? playing = board.PlaySound(BoardSounds.AwardBonus);
        Assert.True(music.Playing);
        board.StopSound(playing);
        Assert.False(music.Playing);
    }

    [Theory]
    [InlineData(BoardSounds.RefusedSwap, 0.35)]
    [InlineData(10127, GameplayConstants.TimeBetweenRainbowMatchDelay)]
    [InlineData(BoardSounds.TrainMoves, GameplayConstants.TimeBetweenTrainMovement / 2)] // two trains
    [InlineData(41601, 0.28)] // hops on the dice board
    public void What_follows_itself_quickly_is_heard_each_time(int sound, double seconds)
    {
        for (int i = 0; i < 20; i++)
        {
            Assert.NotNull(SoundManager.Instance.PlaySound(sound));
            world.Frame(seconds);
        }
    }

    [Fact]
    public void A_tap_on_a_button_sounds()
    {
        TemplateElements.AddTo(world.Builder);
        world.AddRoot("camera").Add<Camera>();
        world.Builder.Build(world.Templates.Read("test", """<panel><button style="button.ok"/></panel>""")!);
        world.Frame(0.01);
        var middle = world.Screen.ToPixels(Vector2.Zero);
        world.Input.Press(0, middle);
        world.Frame(0.01);
        Assert.Equal(0, Loudness());
        world.Input.Release(0, middle);
        world.Frame(0.01);
        Assert.InRange(Loudness(), 0.05f, 1);
    }

    private float Loudness()
    {
        float[] heard = new float[4410];
        world.Mixer.Fill(heard);
        return heard.Max();
    }

    public override void Dispose()
    {
        foreach (var archive in world.Assets.Archives)
            archive.Dispose();
        base.Dispose();
    }
}
