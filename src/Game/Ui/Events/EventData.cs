using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Core;

namespace Brambello.Game.Ui.Events;

public enum ExpressionAni { IDLE, IDLE_BAD, SUGGEST, PROGRESS, GOOD, GREAT, EXCELLENT, AWESOME, REWARD, WIN, DEFEAT }

public enum StageTextType { Destory, Score }

public enum SimulatorDebugLogType { Log, Warning, Error, ALL_Warning, ALL, CNT }

public readonly record struct IntEventData(int mValue) : IEvent;

public readonly record struct BoolEventData(bool mValue) : IEvent;

/// <summary>The game doesn't use it yet.</summary>
public readonly record struct FloatEventData(float mValue) : IEvent;

/// <summary>The game doesn't use it yet.</summary>
public readonly record struct StringEventData(string mValue) : IEvent;

public readonly record struct ExpressionData(ExpressionAni mExpression) : IEvent;

public readonly record struct StageTextData(StageTextType mTextType, Color mColor, string mText, Vector3 mPos) : IEvent;

/// <param name="mUIType">The class of the window that closes.</param>
public readonly record struct UICloseData(Type mUIType) : IEvent;

/// <param name="isOn">Whether an ad banner may be shown now.</param>
public readonly record struct UIActiveBannerData(bool isOn) : IEvent;

public readonly record struct UISkyGridientChengeData(Color color) : IEvent;

public readonly record struct SimulatorLogEventData(SimulatorDebugLogType eLogType, string mValue) : IEvent;

public readonly record struct EventSkillData(int mBlockIndex, int mTileIndex, Vector3 mTouchPos, Node? mTouchObject) : IEvent;

/// <summary>The game doesn't use it yet.</summary>
public readonly record struct InternetData(bool mInternet) : IEvent;
