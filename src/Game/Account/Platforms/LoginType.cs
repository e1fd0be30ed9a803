namespace Brambello.Game.Account.Platforms;

/// <summary>Who vouches for an identity. A guest's is <see cref="DeviceID"/>.</summary>
public enum LoginType { None = -1, ID, DeviceID, Facebook, GooglePlay, AppleLogin, GameCenter, Guest = 9 }
