using System.Numerics;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

public sealed class CameraTests : BoardTest
{
    private PuzzleCamera camera = null!;

    private Vector3 Place => camera.Node.LocalPosition;

    private void Begin()
    {
        Files["shake.csv"] = "index,fadeOut,vibrato,duration,strength,randomness\n1,1,40,0.5,8,90\n";
        Tables.LoadEffectTable();
        Open("RGB\nGRY");
        camera = SceneWorld.AddRoot("board camera").Add<PuzzleCamera>();
    }

    [Fact]
    public void One_shake_of_the_table_at_a_time()
    {
        Begin();
        PuzzleCamera.DOCameraShake(2);
        Assert.False(PuzzleCamera.IsShakePlaying());

        PuzzleCamera.DOCameraShake(1);
        Seconds(0.3);
        Assert.NotEqual(default, Place);
        PuzzleCamera.DOCameraShake(1);
        Seconds(0.25);
        Assert.Equal((false, default), (PuzzleCamera.IsShakePlaying(), Place));

        PuzzleCamera.DOCameraShake(1);
        Seconds(0.2);
        Board.CloseLevel();
        Assert.Equal((false, default), (PuzzleCamera.IsShakePlaying(), Place));
    }

    [Fact]
    public void A_bomb_shakes_whatever_else_shakes()
    {
        Begin();
        PuzzleCamera.DOBombExplosionShake(BlockSubType.Horizontal, 0);
        Seconds(0.1);
        Assert.Equal(default, Place);

        PuzzleCamera.DOBombExplosionShake(BlockSubType.Missile, 0.2f);
        Seconds(0.1);
        Assert.Equal(default, Place);
        Seconds(0.2);
        Assert.NotEqual(default, Place);
        PuzzleCamera.DOCameraShake(1);
        Assert.True(PuzzleCamera.IsShakePlaying());
        Seconds(1);
        Assert.Equal(default, Place);
    }

    [Fact]
    public void Shakes_at_once_go_no_farther_than_one()
    {
        Begin();
        for (int i = 0; i < 60; i++)
        {
            if (i % 6 == 0)
                PuzzleCamera.DOBombExplosionShake(BlockSubType.Missile, 0);
            Seconds(0.02);
            Assert.InRange(Place.Length(), 0, 10);
        }
    }

    [Fact]
    public void Nothing_shakes_in_a_skipped_award_or_without_a_camera()
    {
        Begin();
        Board.AddPBCondition(PBCondiType.Awarding | PBCondiType.AwardSkiped);
        PuzzleCamera.DOCameraShake(1);
        Assert.False(PuzzleCamera.IsShakePlaying());

        camera.Node.Destroy();
        Assert.False(PuzzleCamera.SetActiveCamera(true));
        PuzzleCamera.DOCameraShake(1);
        PuzzleCamera.DOBombExplosionShake(BlockSubType.Missile, 0);
    }
}
