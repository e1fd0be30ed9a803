namespace Brambello.Game.Assets.Media;

/// <summary>One subtitle. It is shown from a time on, which counts in milliseconds.</summary>
/// <param name="mPosType">0 for the bottom of the film, 1 for the top.</param>
public readonly record struct SubtitleSMI(short mPosType, long mFrame, string mContext);
