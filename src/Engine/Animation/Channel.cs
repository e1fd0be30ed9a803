using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Engine.Animation;

internal enum ChannelKind { Position, X, Y, Z, Rotation, Yaw, Pitch, Scale, Alpha, Color, Active, Field }

/// <summary>A value that clips move: on the animator's own object, or on one below it by name.</summary>
internal readonly record struct Channel(string? Target, ChannelKind Kind, string? Field)
{
    /// <summary>Place and look go back to what was authored as soon as a state leaves them alone; switches and fields stay.</summary>
    public bool Lasts => Kind is ChannelKind.Active or ChannelKind.Field;
}

/// <summary>
/// A channel on a living object. It remembers the value from before the first clip touched it: positions are added to that,
/// scale, alpha and colour multiply it.
/// </summary>
internal sealed class LiveChannel(Channel channel)
{
    private Node? node;
    private object? part;
    private Member? field;
    private Vector4 authored, shown, last;
    private bool held;

    public bool Lasts => channel.Lasts;

    /// <summary>Another state begins, from what is shown now.</summary>
    public void Remember() => last = shown;

    /// <summary>Shows a clip's value, and some share of what the last state showed.</summary>
    public void Show(Node owner, Vector4 value, float lastShare = 0)
    {
        if (!held)
        {
            held = true;
            Find(owner);
            authored = shown = last = Read();
        }

        var goal = channel.Kind switch
        {
            ChannelKind.Scale or ChannelKind.Alpha or ChannelKind.Color => authored * value,
            ChannelKind.Active or ChannelKind.Field => value,
            _ => authored + value,
        };
        Write(Vector4.Lerp(goal, last, Lasts ? 0 : lastShare));
    }

    /// <summary>Looks for the target again before the next value is shown.</summary>
    public void ForgetTarget() => node = null;

    public void GiveBack(float lastShare = 0)
    {
        if (!held)
            return;
        held = lastShare > 0;
        Write(Vector4.Lerp(authored, last, lastShare));
    }

    private void Find(Node owner)
    {
        if (!node.Gone())
            return;

        node = channel.Target is null ? owner : owner.FindBelow(channel.Target);
        part = channel.Kind switch
        {
            ChannelKind.Alpha => node?.Get<IHasAlpha>(),
            ChannelKind.Color => node?.Get<IHasColor>(),
            ChannelKind.Field => FindField(),
            _ => null,
        };
    }

    private Component? FindField()
    {
        if (node is null)
            return null;

        foreach (var component in node.Components)
            if (ComponentClass.Of(component).Member(channel.Field!) is { } member && member.Type == typeof(int))
            {
                field = member;
                return component;
            }

        return null;
    }

    private Vector4 Read()
    {
        if (node.Gone())
            return default;

        return channel.Kind switch
        {
            ChannelKind.Position => new(node.LocalPosition, 0),
            ChannelKind.X => new(node.LocalPosition.X),
            ChannelKind.Y => new(node.LocalPosition.Y),
            ChannelKind.Z => new(node.LocalPosition.Z),
            ChannelKind.Rotation => new(node.LocalAngles.Z),
            ChannelKind.Yaw => new(node.LocalAngles.Y),
            ChannelKind.Pitch => new(node.LocalAngles.X),
            ChannelKind.Scale => new(node.LocalScale, 0),
            ChannelKind.Alpha => new(part is IHasAlpha drawn ? drawn.Alpha : 1),
            ChannelKind.Color => part is IHasColor drawn ? Of(drawn.Color) : Vector4.One,
            ChannelKind.Active => new(node.Active ? 1 : 0),
            _ => new(part is null ? 0 : (int)field!.Get(part)!),
        };
    }

    private void Write(Vector4 value)
    {
        if (node.Gone())
            return;

        switch (channel.Kind)
        {
            case ChannelKind.Position: node.LocalPosition = value.AsVector3(); break;
            case ChannelKind.X: node.LocalPosition = node.LocalPosition with { X = value.X }; break;
            case ChannelKind.Y: node.LocalPosition = node.LocalPosition with { Y = value.X }; break;
            case ChannelKind.Z: node.LocalPosition = node.LocalPosition with { Z = value.X }; break;
            case ChannelKind.Rotation: node.LocalAngles = node.LocalAngles with { Z = value.X }; break;
            case ChannelKind.Yaw: node.LocalAngles = node.LocalAngles with { Y = value.X }; break;
            case ChannelKind.Pitch: node.LocalAngles = node.LocalAngles with { X = value.X }; break;
            case ChannelKind.Scale: node.LocalScale = value.AsVector3(); break;
            case ChannelKind.Alpha when part is IHasAlpha drawn: drawn.Alpha = value.X; break;
            case ChannelKind.Color when part is IHasColor drawn: drawn.Color = new(value.X, value.Y, value.Z, value.W); break;
            case ChannelKind.Active: node.Active = value.X >= 0.5f; break;
            case ChannelKind.Field when part is not null && (int)value.X != (int)shown.X: field!.Set(part, (int)value.X); break;
        }

        shown = value;
    }

    private static Vector4 Of(Color color) => new(color.R, color.G, color.B, color.A);
}
