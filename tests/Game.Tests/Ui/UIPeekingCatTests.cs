using Brambello.Engine.Widgets;
using Brambello.Game.Stage.Popups;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tests.Ui;

public sealed class UIPeekingCatTests() : WholeGameTest("FirstScene")
{
    private IEnumerable<UIBaseWindow?> WindowsWithCat
    {
        get
        {
            var cats = new List<UIPeekingCat>();
            foreach (var root in SceneWorld.Roots)
                root.GetAllBelow(into: cats);
            return cats.Where(static cat => cat.Get<Widget>()!.Enabled).Select(static cat => cat.Node.GetAbove<UIBaseWindow>()).Distinct();
        }
    }

    [Fact]
    public void The_cat_sits_on_the_uppermost_popup_only()
    {
        Play(ToLobby);
        var offer = UIManager.Instance.OpenModalWindow<UIMissionContinuePopup>();
        Play("wait 0.5");
        Assert.Equal([offer], WindowsWithCat);

        var notice = UIWindowDialogCommon.BaseOpen("Hello", callBack: null);
        Play("wait 0.5");
        Assert.Equal([notice], WindowsWithCat);

        notice!.Close();
        Play("wait 0.5");
        Assert.Equal([offer], WindowsWithCat);
    }
}
