namespace Brambello.Game.Lobby;

/// <summary>The places that a button or a notice can lead to. Notices name them by name or number.</summary>
public enum Shortcuts
{
    SHOP_CHAR, SHOP_GOLD, SHOP_DIA, SHOP_PACKAGE, SHOP_HEART, FRIEND, CHAR, GACHA, DAILYQUEST, QUEST,
    STAGELIST, MAIL, BATTLEPASS, ATTENDANCE, GOLD, RUN, BOOSTER, BOMB, BINGO, SCORE,
    CONTINUE, WAKE, ROULETTE, MARBLE, FORTUNE, CAPSULE, FLORIST, THEMESHOP, STAGE, MAGICPOT,
    TREASURE, WAFFLE, NIGHTSHIFT, VIEWMODE,
}
