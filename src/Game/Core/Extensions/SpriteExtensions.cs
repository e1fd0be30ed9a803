using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;

namespace Brambello.Game.Core.Extensions;

/// <summary>Sets colour, drawing order and sprite of renderers that may be missing. The game doesn't use most of it yet.</summary>
public static class SpriteExtensions
{
    /// <summary>Colours the sprites of the direct children that are active.</summary>
    public static void SetSpriteColor(this Node? node, Color color)
    {
        if (node.Gone())
            return;

        foreach (var child in node.Children)
            if (child.Active && child.Get<SpriteRenderer>() is { } sprite)
                sprite.Color = color;
    }

    public static void SetSortingOrder(this Node? node, int order)
    {
        if (!node.Gone())
            node.GetAllBelow<SpriteRenderer>().SetSortingOrder(order);
    }

    public static void SetSortingOrder(this IReadOnlyList<Renderer?>? renderers, int order)
    {
        for (int i = 0; i < renderers?.Count; i++)
            if (renderers[i].Alive() is { } renderer)
                renderer.SortingOrder = order;
    }

    /// <summary>Sets the order of each renderer to the base plus its own offset.</summary>
    public static void SetSortingOrder(this IReadOnlyList<Renderer?>? renderers, int[] offsets, int order)
    {
        for (int i = 0; i < renderers?.Count; i++)
            if (renderers[i].Alive() is { } renderer)
                renderer.SortingOrder = order + offsets[i];
    }

    public static void SetSortingLayer(this IReadOnlyList<Renderer?>? renderers, SortingLayer layer)
    {
        for (int i = 0; i < renderers?.Count; i++)
            if (renderers[i].Alive() is { } renderer)
                renderer.SortingLayer = layer;
    }

    /// <summary>Shows a piece's sprite in the first sprite renderer on or below the object.</summary>
    public static void SetBlockSprite(this Node? node, string name) => node.Alive()?.GetBelow<SpriteRenderer>().SetBlockSprite(name);

    /// <summary>Shows a piece's sprite. Its name may have a file extension, and an unknown one changes nothing.</summary>
    public static void SetBlockSprite(this SpriteRenderer? renderer, string name)
    {
        if (renderer.Gone())
            return;

        if (Path.HasExtension(name))
            name = Path.GetFileNameWithoutExtension(name);
        if (renderer.Sprite?.Name != name && ResourcesManager.Instance.GetBlockSprite(name) is { } sprite)
            renderer.Sprite = sprite;
    }

    /// <summary>Colours all widgets of a type on and below the object, hidden ones too.</summary>
    public static void SetChildrensColor<T>(this Node? node, Color color) where T : Widget
    {
        if (node.Gone())
            return;
        foreach (var widget in node.GetAllBelow<T>(hiddenToo: true))
            widget.Color = color;
    }
}
