using System.Xml.Linq;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Stage;

/// <summary>A stage with windows as the game has them, which open and close at once.</summary>
public abstract class StageWindowTest : StageTest
{
    protected const string Rows = "RRGYB\nBYRGY\nGBYBG";

    protected static int Hearts => Store.Hearts.GetTotalHeartCount();

    /// <summary>Enters the stage, with the game's own texts and items.</summary>
    protected void EnterWithWindows(string columns = "", string values = "")
    {
        Enter(columns: columns, values: values);
        GameTableManager.Instance.LoadItemTable();
        foreach (object? _ in GameTableManager.Instance.LoadLocailTable())
        {
        }

        Store.Items.AddItem((int)GoodsType.Heart, 5);
        Store.Stages.SetNormalMaxStage();
    }

    protected void DefineReal<T>() where T : UIBaseWindow =>
        Define<T>(content: string.Concat(XElement.Parse(TemplateOf<T>()).Nodes()));

    protected static string? TextOf(UIBaseWindow window, string name) => Below(window.Node, name)?.Get<Label>()?.Text;

    protected static void Click(UIBaseWindow window, string name, int which = 0)
    {
        var button = window.Node.GetAllBelow<Button>(hiddenToo: false).Where(button => button.Node.Name == name).ElementAt(which);
        button.Clicked.Raise(button);
    }

    private static Node? Below(Node node, string name) => node.GetAllBelow<Widget>(hiddenToo: true).FirstOrDefault(widget => widget.Node.Name == name)?.Node;
}
