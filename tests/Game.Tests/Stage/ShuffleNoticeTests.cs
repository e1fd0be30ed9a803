using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Popups;
using Brambello.Game.Tests.Languages;
using Brambello.Game.Tests.Lobby;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Stage;

public sealed class ShuffleNoticeTests : LobbyWindowTest
{
    /// <summary>Stage 98 has ten rows, which is the most.</summary>
    [Fact]
    public void All_of_the_largest_board_is_seen_while_it_is_shuffled()
    {
        Play("won 97\n" + ToStage);
        UIManager.Instance.OpenModalWindow<UIRegenLevelPopup>()!.OpenPopup(openCallback: null, closeCallback: null);
        Play("wait 0.5");

        var board = PuzzleStageManager.Instance.CurrentPhaseBoard!;
        var camera = SceneWorld.Painter.Cameras.First(static camera => camera.Sees(Layers.PuzzleBlock));
        float[] rows = [.. board.Node.GetAllBelow<Tile>().Select(static tile => tile.mY).Distinct()
            .Select(row => camera.ToScreenPoint(board.CurrentPuzzleGrid!.GetPositionFromLevelCoordinate(0, row)!.Value).Y).Order()];
        Assert.Equal(10, rows.Length);

        var notice = Shown<UIRegenLevelPopup>()!;
        var panel = notice.mAnimator!.Node.GetAllBelow<AtlasSprite>().First(static sprite => sprite.SpriteName == "popup");
        float edge = rows[0] - (rows[1] - rows[0]) / 2;
        Assert.True(Rectangle.Of(panel, notice.Node).Max.Y < edge);
    }
}
