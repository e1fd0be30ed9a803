namespace Brambello.Game.Assets.Media;

/// <summary>One line below or above the picture of a film, from a time on that counts in milliseconds.</summary>
/// <param name="mPosType">0: below, 1: above.</param>
public readonly record struct SubtitleSMI(short mPosType, long mFrame, string mContext);
