using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Game.Assets.Media;
using Brambello.Game.Core;
using Brambello.Game.Stage;
using Brambello.Game.Tests.Core;

namespace Brambello.Game.Tests.Assets.Media;

public sealed class VibrationManagerTests : RunTest
{
    private sealed class Recorder : IHaptics
    {
        public List<string> Felt { get; } = [];

        public void Prepare() => Felt.Add("prepare");

        public void Release() => Felt.Add("release");

        public void Vibrate() => Felt.Add("vibrate");

        public void Play(int pattern) => Felt.Add($"{pattern}");
    }

    private readonly Recorder device = new();
    private readonly SceneWorld world;

    public VibrationManagerTests()
    {
        world = new();
        PlatformServices.Instance.Haptics = device;
    }

    [Fact]
    public void Only_what_begins_while_it_is_switched_on_is_felt()
    {
        var vibration = VibrationManager.Instance;
        Assert.True(VibrationManager.IsVibrate);
        Assert.True(LocalPrefs.HasKey(LocalPrefs.PREFS_SETTING_VIBRATE_ON));

        vibration.TriggerSelection();
        vibration.TriggerVibrate();
        vibration.Haptic(HapticTypes.LightImpact, 0.1f);

        vibration.SetVibrate(false);
        vibration.TriggerHeavyImpact();
        vibration.TriggerVibrate();
        vibration.Haptic(HapticTypes.Failure, 0.1f);

        world.Frame(0.05);
        Assert.Equal(["prepare", "0", "vibrate"], device.Felt);
        world.Frame(0.06);
        world.Frame(0.06);
        Assert.Equal(["prepare", "0", "vibrate", "4"], device.Felt);
    }

    [Fact]
    public void A_special_feels_different_from_a_drag()
    {
        var board = new StagePuzzleServices();
        board.Dragged();
        board.SpecialExploded();
        Assert.Equal(["prepare", "0"], device.Felt);
        world.Frame(0.11);
        world.Frame(0.01);
        Assert.Equal(["prepare", "0", "4"], device.Felt);
    }
}
