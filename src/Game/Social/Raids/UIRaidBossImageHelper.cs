using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Raids;

/// <summary>Shows the figure of a raid boss between a window's widgets. It keeps every figure that it has made.</summary>
public sealed class UIRaidBossImageHelper : Component
{
    public Widget mBgWidge = null!;
    public Panel? mFgPanel;

    /// <summary>Holds null for a boss without a figure, which is not looked for again.</summary>
    private readonly Dictionary<int, UIRenderer?> mImgTable = [];
    private int mBossId;

    public void SetInfo(int bossId)
    {
        if (bossId == mBossId)
            return;

        mImgTable.GetValueOrDefault(mBossId).SetActiveSelf(false);
        mBossId = bossId;
        if (!mImgTable.TryGetValue(bossId, out var figure))
            mImgTable[bossId] = figure = Create(bossId);
        figure.SetActiveSelf(true);
    }

    private static string? FigureOf(int bossId) => bossId switch
    {
        6300 => "puzzle_obstacle_missionboss_rab_1",
        6310 => "puzzle_obstacle_missionboss_velmar_1",
        6320 => "puzzle_obstacle_missionboss_dorta_1",
        6330 => "puzzle_obstacle_missionboss_pirrell_1",
        6340 => "puzzle_obstacle_missionboss_vim_1",
        _ => null,
    };

    private UIRenderer? Create(int bossId)
    {
        if (FigureOf(bossId) is not { } name)
            return null;

        var figure = SceneObjectFactory.CreateObject($"{ResourceUtils.TILE_TEMPLATES}/{name}.prefab", bundle: true, Node)?.Get<UIRenderer>();
        figure?.Init(mBgWidge, mFgPanel);
        return figure;
    }
}
