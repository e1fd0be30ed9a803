namespace Brambello.ContentBuilder.Sounds;

/// <summary>A finished sound: its name and the bytes that a <see cref="Engine.Sound.Clip"/> reads.</summary>
public sealed record SoundFile(string Name, byte[] Packed);
