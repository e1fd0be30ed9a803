using Brambello.Game.Flow;
using Brambello.Game.Net;

namespace Brambello.Game.Core.Messages;

public enum PlayStateType { Idle, Pause, Resume, Suspend, End }

public enum PlayStateParam { Default }

public readonly record struct ChangeSceneMsg(GameSceneType sceneType) : IMessage;

public readonly record struct ChangePlayStateMsg(PlayStateType stateType, PlayStateParam stateParam = PlayStateParam.Default) : IMessage;

/// <summary>The game doesn't use it yet.</summary>
public readonly record struct LoginPlayMsg(short loginType, string userId, RSLoginPacketBody response) : IMessage;

/// <summary>The login, lobby and stage scenes handle this message themselves.</summary>
public readonly record struct SignInCallback : IMessage;
