/*
 * Plays sounds by table row: the row's type sends it to the one music source, the one ambience
 * source or a pooled effect source. Initialize creates the two looping sources and must run before
 * music or ambience can play. Each start goes through PlaySoundSource, which counts the clip in
 * mPlaySoundList; CountEnd takes it off again, and PlayRow compares the count with the row's
 * limit. OnFrame gives effect sources back to the pool once their ReleaseTime has passed. Mutes
 * and volumes are stored in LocalPrefs, and the instance keeps a copy of the mutes.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Sound;
using Brambello.Engine.Tweens;
using Brambello.Game.Core;
using Brambello.Game.Core.Pools;
using Brambello.Game.Tables;

namespace Brambello.Game.Assets.Media;

/// <summary>
/// Plays the rows of the sound tables: one piece of music, one ambience, and any number of effects. What is muted is paused,
/// so that it goes on where it was.
/// </summary>
public sealed class SoundManager : MonoSingleton<SoundManager>
{
    /// <summary>Rows from this id on are built into the game.</summary>
    public const int mBultInSound = 110000000;

    /// <summary>
    /// The ids from mBultInSound on, here the login music and the button click, are looked up in
    /// ResourceSoundData, the others in SoundData.
    /// </summary>
    public const int
        mLoginBgm = 110000000,
        mButtonClickSound = 110000001,
        mLobbyBgm = 10,
        mCoinsSound = 101,
        mStarProgressBarSound = 10001,
        mErrorSound = 10007,
        mCandyFallingSound = 10015,
        mSpecialBlockSound = 10017,
        mReachedGoalSound = 10019,
        mAwardBgmSound = 10022,
        mBgmEndSound = 10023;

    private const double FadeTime = 0.3, ReleaseDelay = 0.1;

    /// <summary>Seconds in which music and ambience fade out, while what follows them plays already.</summary>
    private const float MusicFadeOut = 0.8f;

    private readonly PoolList<AudioInfo> mEffectSoundPoolSource = new();

    /// <summary>How many times each clip is playing now.</summary>
    private readonly Dictionary<string, int> mPlaySoundList = [];

    /// <summary>
    /// Holds effects only, and only clips that were found; ClipOf empties it when the version of
    /// the assets changes.
    /// </summary>
    private readonly Dictionary<(SoundType Type, string Name, bool Bundle), Clip> effectClips = [];
    private int assetsVersion;

    /// <summary>
    /// Null until Initialize; PlayLoop, Pause and StopLoop then do nothing.
    /// </summary>
    private AudioInfo? mSoundSource, mThemeSource;
    private Node? mEffectParent;
    /// <summary>
    /// The running music fade, kept so that the next one can end it.
    /// </summary>
    private Tween? fade;

    public bool mIsBGMSoundMute { get; private set; }

    /// <summary>This mutes the ambience as well as the effects.</summary>
    public bool mIsFXSoundMute { get; private set; }

    public static bool BGMSoundMute
    {
        get => LocalPrefs.GetBoolFromKey(LocalPrefs.PREFS_SETTING_SOUND_BGM_MUTE, defaultValue: false);
        set => LocalPrefs.SetBoolFromKey(LocalPrefs.PREFS_SETTING_SOUND_BGM_MUTE, value);
    }

    public static bool FXSoundMute
    {
        get => LocalPrefs.GetBoolFromKey(LocalPrefs.PREFS_SETTING_SOUND_FX_MUTE, defaultValue: false);
        set => LocalPrefs.SetBoolFromKey(LocalPrefs.PREFS_SETTING_SOUND_FX_MUTE, value);
    }

    public static float BGMSoundVolume
    {
        get => LocalPrefs.GetFloatFromKey(LocalPrefs.PREFS_SETTING_SOUND_BGM_VOLUME, 1);
        set => LocalPrefs.SetFloatFromKey(LocalPrefs.PREFS_SETTING_SOUND_BGM_VOLUME, value);
    }

    public static float FXSoundVolume
    {
        get => LocalPrefs.GetFloatFromKey(LocalPrefs.PREFS_SETTING_SOUND_FX_VOLUME, 1);
        set => LocalPrefs.SetFloatFromKey(LocalPrefs.PREFS_SETTING_SOUND_FX_VOLUME, value);
    }

    public void Initialize()
    {
        (mIsBGMSoundMute, mIsFXSoundMute) = (BGMSoundMute, FXSoundMute);
        mSoundSource = Node.AddChild("BGMSound").Add<AudioInfo>();
        mThemeSource = Node.AddChild("THEMESound").Add<AudioInfo>();
        // Set once here, so the fade-out holds for whatever these two sources play later.
        mSoundSource.mAudio!.FadeOut = mThemeSource.mAudio!.FadeOut = MusicFadeOut;
        mEffectParent = Node.AddChild("EffectSoundList");
    }

    /// <summary>Returns the sound's source, or null when there is no such sound, it plays often enough already, or effects are muted.</summary>
    public AudioInfo? PlaySound(int index) => index >= mBultInSound ? PlayRow<ResourceSoundData>(index) : PlayRow<SoundData>(index);

    /// <summary>
    /// Doesn't check the row's PlayCount, which PlayRow does beforehand; a caller that passes a row
    /// itself isn't held to that limit.
    /// </summary>
    public AudioInfo? PlaySound<T>(T soundData) where T : SoundInfoData
    {
        if (ClipOf(soundData.SoundType, soundData.Name, bundle: soundData.BundleLoad == 1) is not { } clip)
            return null;

        switch (soundData.SoundType)
        {
            case SoundType.BGM:
                PlayLoop(mSoundSource, clip, soundData.Volume, BGMSoundVolume);
                // Muted music is started and then paused, so that unmuting has something to
                // resume. A muted effect isn't started at all.
                if (BGMSoundMute)
                    PauseBGMSound(true);
                return mSoundSource;
            case SoundType.AMB:
                PlayLoop(mThemeSource, clip, soundData.Volume, FXSoundVolume);
                if (FXSoundMute)
                    PauseTHEMESound(true);
                return mThemeSource;
            default:
                return FXSoundMute ? null : PlayEffect(clip, soundData.Volume);
        }
    }

    /// <summary>Stops the sound whose source <see cref="PlaySound(int)"/> returned.</summary>
    public void StopSound(AudioInfo? audioInfo)
    {
        if (audioInfo.Gone() || audioInfo.GetAudioClip() is null)
            return;

        // An effect's source goes back to the pool. Music and ambience are stopped only while they
        // play, so a paused loop stays as it is and keeps its count.
        if (mEffectSoundPoolSource.IsUsed(audioInfo))
            ReturnEffect(audioInfo);
        else if (audioInfo.mAudio!.Playing)
            StopSound(audioInfo.mAudio);
    }

    /// <summary>Stops a source, which keeps its clip.</summary>
    public void StopSound(Source? source)
    {
        if (source?.Clip is not { } clip)
            return;
        source.Stop();
        CountEnd(clip);
    }

    /// <summary>Stops the music, unless it is paused.</summary>
    public void StopBgmSound() => StopLoop(mSoundSource);

    public void StopThemeSound() => StopLoop(mThemeSource);

    public void AllEffectSoundStop()
    {
        // Runs from the end because ReturnEffect takes the source out of the used ones during the
        // loop.
        for (int i = mEffectSoundPoolSource.GetUsedCount() - 1; i >= 0; i--)
            ReturnEffect(mEffectSoundPoolSource.GetUsedObject(i)!);
    }

    public void StopAllSound()
    {
        // Goes to the sources directly, without StopLoop's test for playing, so paused music and
        // ambience are stopped too.
        StopSound(mSoundSource?.mAudio);
        StopSound(mThemeSource?.mAudio);
        AllEffectSoundStop();
    }

    /// <summary>Pauses the music, or lets it go on unless it is muted.</summary>
    public void PauseBGMSound(bool pause) => Pause(mSoundSource, pause, mIsBGMSoundMute);

    public void PauseTHEMESound(bool pause) => Pause(mThemeSource, pause, mIsFXSoundMute);

    public void SetBGMMute(bool isMute)
    {
        if (mIsBGMSoundMute == isMute)
            return;
        // The field must change before the call below: Pause resumes only if the mute it is given
        // is already off.
        mIsBGMSoundMute = BGMSoundMute = isMute;
        PauseBGMSound(isMute);
    }

    public void SetEffectSoundMute(bool isMute)
    {
        if (mIsFXSoundMute == isMute)
            return;

        mIsFXSoundMute = FXSoundMute = isMute;
        // Ambience is only paused and goes on after unmuting. Running effects are ended for good
        // and their sources returned.
        PauseTHEMESound(isMute);
        if (isMute)
            AllEffectSoundStop();
    }

    /// <summary>Fades the music to this part of the player's volume.</summary>
    public void SetBGMVolume(float volume)
    {
        if (mSoundSource.Gone())
            return;
        // Two fades at once would both write the volume, so the old one ends first.
        fade?.Kill();
        // Both ends are without the row's factor, which SetVolume multiplies in at each step. With
        // a row volume of 0.5, a player's volume of 0.8 and a part of 0.25, the fade runs from 0.8
        // to 0.2 and the source itself from 0.4 to 0.1.
        fade = Tween.Value(Node, mSoundSource.GetVolume(), BGMSoundVolume * volume, FadeTime, mSoundSource.SetVolume, Curve.Linear);
    }

    /// <summary>Stores the player's volumes. Ambience takes its own with the next play.</summary>
    public void SetConfig(float bgmVolume, float effectVolume)
    {
        (BGMSoundVolume, FXSoundVolume) = (bgmVolume, effectVolume);
        mSoundSource?.SetVolume(bgmVolume);
        SetEffectVolume(effectVolume);
    }

    /// <summary>Changes the volume of the effects that play now.</summary>
    public void SetEffectVolume(float volume)
    {
        // Each source multiplies the new volume by that of its own row, so effects keep their
        // relative loudness.
        for (int i = 0; i < mEffectSoundPoolSource.GetUsedCount(); i++)
            mEffectSoundPoolSource.GetUsedObject(i)!.SetVolume(volume);
    }

    public bool IsPlaySoundOver(string name, int maxCount)
    {
        // Counts are kept by clip name, so an extension is cut off first: "coin.wav" is looked up
        // as "coin". The lookup by span avoids a new string. A name that was never played gives
        // false.
        var clipName = Path.HasExtension(name) ? Path.GetFileNameWithoutExtension(name.AsSpan()) : name;
        return mPlaySoundList.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(clipName, out int count) && count >= maxCount;
    }

    /// <summary>
    /// The time until the earliest release among the used effects; with none in use, the search
    /// stays at infinity.
    /// </summary>
    protected override double DueIn
    {
        get
        {
            double due = double.PositiveInfinity;
            for (int i = 0; i < mEffectSoundPoolSource.GetUsedCount(); i++)
                due = Math.Min(due, mEffectSoundPoolSource.GetUsedObject(i)!.ReleaseTime);
            return SceneWorld.Clock.UntilReal(due);
        }
    }

    /// <summary>Takes back the sources whose effects have ended.</summary>
    protected override void OnFrame()
    {
        for (int i = mEffectSoundPoolSource.GetUsedCount() - 1; i >= 0; i--)
        {
            var audioInfo = mEffectSoundPoolSource.GetUsedObject(i)!;
            if (SceneWorld.Clock.UntilReal(audioInfo.ReleaseTime) > 0)
                continue;

            // The time is up but the sound still runs, so a new release time is worked out from
            // its present position instead of cutting it off.
            if (audioInfo.mAudio!.Playing)
                ReleaseAtEnd(audioInfo);
            else
                ReturnEffect(audioInfo);
        }
    }

    private AudioInfo? PlayRow<T>(int index) where T : struct, SoundInfoData =>
        GameTableManager.GetData<T>(index, out var row) && !IsPlaySoundOver(row.Name, row.PlayCount) ? PlaySound(row) : null;

    /// <summary>
    /// Finds the clip of a sound. Clips are kept by name while the archives stay the same, since building their paths would allocate at every play.
    /// </summary>
    private Clip? ClipOf(SoundType type, string name, bool bundle)
    {
        // A new version of the assets may bring other clips under the same names, so the kept ones
        // are dropped before the lookup.
        if (assetsVersion != SceneWorld.Assets.Version)
            effectClips.Clear();
        assetsVersion = SceneWorld.Assets.Version;
        if (effectClips.TryGetValue((type, name, bundle), out var clip))
            return clip;

        clip = ResourcesManager.LoadCache<Clip>(FolderOf(type) + name, bundle);
        // Misses aren't kept, so a clip that wasn't found is looked for again at the next play.
        if (clip is not null && type is not (SoundType.BGM or SoundType.AMB))
            effectClips[(type, name, bundle)] = clip;
        return clip;
    }

    /// <summary>
    /// The folder is put before the row's name: music called "lobby" becomes "sounds/bgm/lobby".
    /// For other types the name alone is the path.
    /// </summary>
    private static string FolderOf(SoundType type) => type switch
    {
        SoundType.BGM => "sounds/bgm/",
        SoundType.UI => "sounds/ui/",
        SoundType.Play => "sounds/play/",
        SoundType.Voice => "sounds/voice/",
        SoundType.AMB => "sounds/ambience/",
        _ => "",
    };

    private void PlayLoop(AudioInfo? audioInfo, Clip clip, float dataVolume, float volume)
    {
        // Asking for the loop that already plays changes nothing, so it doesn't start over, and
        // its volume stays too.
        if (audioInfo?.mAudio is not { } source || (source.Clip == clip && source.Playing))
            return;

        // The source is about to get another clip or to start over, so its last clip counts as
        // ended here. StopLoop clears the clip so that it isn't counted off a second time.
        if (source.Clip is { } last)
            CountEnd(last);
        PlaySoundSource(audioInfo, clip, dataVolume, volume, loop: true);
    }

    private AudioInfo PlayEffect(Clip clip, float dataVolume)
    {
        // The pool grows by one source when all are in use; it has no upper limit of its own.
        // Without Initialize the new source hangs under this object's node.
        if (mEffectSoundPoolSource.GetAvailableCount() == 0)
            mEffectSoundPoolSource.Add((mEffectParent ?? Node).AddChild("EffectSound").Add<AudioInfo>());
        var audioInfo = mEffectSoundPoolSource.Use()!;
        audioInfo.Node.Active = true;
        PlaySoundSource(audioInfo, clip, dataVolume, FXSoundVolume, loop: false);
        // Must follow the start, since the release time is worked out from the source's clip and
        // position.
        ReleaseAtEnd(audioInfo);
        return audioInfo;
    }

    private void PlaySoundSource(AudioInfo audioInfo, Clip clip, float dataVolume, float volume, bool loop)
    {
        var source = audioInfo.mAudio!;
        // The row's volume has to be set first, because SetVolume multiplies by it.
        audioInfo.SetDataVolume(dataVolume);
        audioInfo.SetVolume(volume);
        (source.Clip, source.Loop) = (clip, loop);
        source.Play();
        mPlaySoundList[clip.Name] = mPlaySoundList.GetValueOrDefault(clip.Name) + 1;
    }

    private void CountEnd(Clip clip)
    {
        int count = mPlaySoundList.GetValueOrDefault(clip.Name);
        // Stops at 0, so an extra end can't make the count negative and let more sounds through
        // than the row allows.
        if (count > 0)
            mPlaySoundList[clip.Name] = count - 1;
    }

    private void ReleaseAtEnd(AudioInfo audioInfo)
    {
        var source = audioInfo.mAudio!;
        // What is left of the clip plus a short delay, in real time: a clip of 2 seconds at
        // position 0.5, seen at time 100, is released at 101.6.
        audioInfo.ReleaseTime = SceneWorld.Clock.RealNow + source.Clip!.Length - source.Position + ReleaseDelay;
    }

    /// <summary>Takes a source back. Its sound counts as ended, also when it has just ended by itself.</summary>
    private void ReturnEffect(AudioInfo audioInfo)
    {
        // Must come before Collect, while the source still belongs to this effect; it also takes
        // the clip off the count.
        StopSound(audioInfo.mAudio);
        audioInfo.Node.Active = false;
        mEffectSoundPoolSource.Collect(audioInfo);
    }

    private void StopLoop(AudioInfo? audioInfo)
    {
        if (audioInfo?.mAudio is not { Playing: true } source)
            return;
        StopSound(source);
        source.Clip = null;
    }

    /// <summary>
    /// Letting go while muted does nothing, so a caller that ends its own pause can't make muted
    /// sound audible.
    /// </summary>
    private static void Pause(AudioInfo? audioInfo, bool pause, bool muted)
    {
        if (pause)
            audioInfo?.mAudio?.Pause();
        else if (!muted)
            audioInfo?.mAudio?.Resume();
    }
}
