namespace Brambello.Game.Tables;

/// <summary>The scene that creates a window in advance.</summary>
public enum PreLoadType { None, Always, Lobby, Stage }

public enum SoundType { BGM, UI, Play, Voice, AMB }

public interface iUITemplate
{
    PreLoadType GetPreloadState();
    int GetIndex();
    bool GetBundle();
    string GetPath();
}

/// <summary>A window's template in the archives.</summary>
public struct UITemplateTable : iUITemplate
{
    public int index, bundle, preloadstate;
    public string path;

    public readonly PreLoadType GetPreloadState() => (PreLoadType)preloadstate;
    public readonly int GetIndex() => index;
    public readonly bool GetBundle() => bundle == 1;
    public readonly string GetPath() => path;
}

/// <summary>A window's template that is built into the game.</summary>
public struct ResourceUITemplateTable : iUITemplate
{
    public int index, bundle, preloadstate;
    public string path;

    public readonly PreLoadType GetPreloadState() => (PreLoadType)preloadstate;
    public readonly int GetIndex() => index;
    public readonly bool GetBundle() => bundle == 1;
    public readonly string GetPath() => path;
}

public interface SoundInfoData
{
    SoundType SoundType { get; }
    byte BundleLoad { get; }
    byte PlayCount { get; }
    int Index { get; }
    float Volume { get; }
    string Name { get; }
}

/// <summary>A sound in the archives.</summary>
public struct SoundData : SoundInfoData
{
    public SoundType soundType;
    public byte bundleLoad, playCount;
    public int index;
    public float volume;
    public string name;

    public readonly SoundType SoundType => soundType;
    public readonly byte BundleLoad => bundleLoad;
    public readonly byte PlayCount => playCount;
    public readonly int Index => index;
    public readonly float Volume => volume;
    public readonly string Name => name;
}

/// <summary>A sound that is built into the game.</summary>
public struct ResourceSoundData : SoundInfoData
{
    public SoundType soundType;
    public byte bundleLoad, playCount;
    public int index;
    public float volume;
    public string name;

    public readonly SoundType SoundType => soundType;
    public readonly byte BundleLoad => bundleLoad;
    public readonly byte PlayCount => playCount;
    public readonly int Index => index;
    public readonly float Volume => volume;
    public readonly string Name => name;
}

public struct EffectTable
{
    /// <summary>1: only an animation's event starts it on the board.</summary>
    public byte animEvent;
    public float lifeTime;
    public short fe;
    /// <summary>Above 0, the effect is loaded with each stage.</summary>
    public short be;
    public short bundle;
    public int index, poolCount, fxSound, attach;
    public string fxResource;
}

public sealed class CameraShakeTable
{
    public int index;
    public byte fadeOut = 1;
    public int vibrato = 65;
    public float duration = 0.35f, strength = 14, randomness = 140;
}

/// <summary>Which goods the top bar shows above a window.</summary>
public struct GoodsShowWidgetTable
{
    public int index, lobbyUi;
    public int[]? widgetList;
    public string templateName;
}
