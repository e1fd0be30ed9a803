using Brambello.Engine.Sound;
using Brambello.Game.Assets.Media;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Assets.Media;

public sealed class SoundManagerTests : AssetTest
{
    private const int Calm = 1, Wild = 2, Sea = 3, Hit = 4, Twice = 5, Silent = 6, Last = 109999999, Tap = 110000000;

    private static SoundManager Sounds => SoundManager.Instance;

    public SoundManagerTests()
    {
        const string Columns = "index,soundType,bundleLoad,playCount,volume,name\n";
        OpenBuiltIn(("sounds/ui/tap", "sound 0.5"), ("tables/sound", Columns + $"{Tap},UI,0,1,1,tap.sound"));
        Pack("all",
            ("sounds/bgm/calm.sound", "sound 8"), ("sounds/bgm/wild.sound", "sound 8"), ("sounds/ambience/sea.sound", "sound 8"),
            ("sounds/play/hit.sound", "sound 1"),
            ("tables/sound.csv", Columns + $"{Calm},BGM,1,1,0.5,calm.sound\n{Wild},BGM,1,2,0.5,wild.sound\n{Sea},AMB,1,1,1,sea.sound\n"
                + $"{Hit},Play,1,2,1,hit.sound\n{Twice},Play,1,1,1,hit.sound\n{Silent},BGM,1,1,0,calm.sound\n"
                + $"{Last},Play,1,9,1,hit.sound\n{Tap},Play,1,9,1,hit.sound"));
        Bundles.LoadFileAssetBundle("all");
        GameTableManager.Instance.AddTable<SoundData>("sound.csv");
        GameTableManager.Instance.AddTableFromResources<ResourceSoundData>("sound.csv");
        Sounds.Initialize();
    }

    private static Source Play(int index) => Sounds.PlaySound(index)!.mAudio!;

    [Fact]
    public void No_more_copies_play_at_once_than_the_row_allows_whatever_the_game_s_speed()
    {
        var music = Play(Calm);
        SceneWorld.Clock.Scale = 0;
        Sounds.SetBGMVolume(0);
        Assert.NotNull(Sounds.PlaySound(Hit));
        Assert.NotNull(Sounds.PlaySound(Hit));
        Assert.Null(Sounds.PlaySound(Hit));
        Seconds(1.05);
        Assert.Null(Sounds.PlaySound(Hit));
        Seconds(0.1);
        Assert.NotNull(Sounds.PlaySound(Hit));
        Assert.Equal(0.5f, music.Volume);
        Assert.Equal(2, Sounds.Node.Find("EffectSoundList")!.ChildCount);
    }

    [Fact]
    public void Ids_from_110000000_on_are_built_in()
    {
        Assert.Equal("hit", Play(Last).Clip!.Name);
        Assert.Equal("tap", Play(Tap).Clip!.Name);
        Assert.Null(Sounds.PlaySound(77));
    }

    [Fact]
    public void An_effect_can_play_again_however_it_ended()
    {
        var hit = Sounds.PlaySound(Twice);
        Seconds(1.05);
        Sounds.StopSound(hit);
        Sounds.StopSound(hit);
        Assert.True(Play(Twice).Playing);
        Sounds.AllEffectSoundStop();
        var again = Play(Twice);
        Seconds(0.5); // the first one's time would be over by now
        Assert.True(again.Playing);
        Seconds(0.65);
        Assert.True(Play(Twice).Playing);
    }

    [Fact]
    public void Music_that_plays_goes_on_and_other_music_takes_its_place()
    {
        var music = Play(Wild);
        Seconds(1);
        Assert.Same(music, Play(Wild));
        Assert.Equal(1, music.Position, 2);

        Assert.Same(music, Play(Calm));
        Assert.Equal("calm", music.Clip!.Name);
        Assert.Null(Sounds.PlaySound(Calm));
        Seconds(9);
        Assert.True(music.Playing);

        Sounds.StopBgmSound();
        Assert.Null(music.Clip);
        Assert.NotNull(Sounds.PlaySound(Calm));
    }

    [Fact]
    public void Muted_music_waits_where_it_was()
    {
        Sounds.SetBGMMute(true);
        var music = Play(Wild);
        Assert.False(music.Playing);
        Sounds.PauseBGMSound(false);
        Sounds.StopBgmSound();
        Assert.False(music.Playing);
        Sounds.SetBGMMute(false);
        Seconds(2);
        Sounds.SetBGMMute(true);
        Seconds(2);
        Sounds.SetBGMMute(false);
        Assert.True(music.Playing);
        Assert.Equal(2, music.Position, 2);
    }

    [Fact]
    public void Music_that_was_asked_for_while_muted_does_not_wear_out()
    {
        Sounds.SetBGMMute(true);
        for (int i = 0; i < 5; i++)
            Sounds.PlaySound(Wild);
        Sounds.SetBGMMute(false);
        Sounds.StopBgmSound();
        Assert.True(Play(Wild).Playing);
    }

    [Fact]
    public void Muting_effects_ends_them_and_pauses_the_ambience()
    {
        Source sea = Play(Sea), hit = Play(Hit);
        Sounds.SetEffectSoundMute(true);
        Assert.False(hit.Playing || sea.Playing);
        Assert.Null(Sounds.PlaySound(Tap));
        Assert.True(SoundManager.FXSoundMute);
        Assert.True(Play(Calm).Playing);
        Sounds.SetEffectSoundMute(false);
        Assert.True(sea.Playing);
        Assert.True(Play(Hit).Playing);
    }

    [Fact]
    public void Music_fades_to_a_part_of_the_player_s_volume()
    {
        var music = Play(Calm);
        Sounds.SetConfig(0.8f, 0.5f);
        Assert.Equal(0.5f, Play(Hit).Volume);
        Sounds.SetBGMVolume(0.5f);
        Seconds(0.15);
        Assert.InRange(music.Volume, 0.28f, 0.32f);
        Sounds.SetBGMVolume(1);
        Seconds(0.4);
        Assert.Equal(0.4f, music.Volume, 5);
    }

    [Fact]
    public void A_fade_before_any_music_and_over_a_silent_row_stays_a_number()
    {
        Sounds.SetBGMVolume(0.3f);
        Seconds(0.1);
        var music = Play(Silent);
        Sounds.SetBGMVolume(0.5f);
        Seconds(0.4);
        Assert.Equal(0, music.Volume);
        Assert.Equal(1, Sounds.PlaySound(Wild)!.GetVolume());
    }
}
