using System.Numerics;

namespace Brambello.Engine.Touch;

/// <summary>A component that hears of touches on its object. Distances are in units, y up.</summary>
public interface ITouched
{
    void OnPress(bool pressed) { }

    void OnDrag(Vector2 delta) { }

    /// <summary>Released on the object where it went down, without a drag between.</summary>
    void OnClick() { }

    /// <summary>The mouse came over the object or left it.</summary>
    void OnHover(bool over) { }

    /// <summary>The wheel turned over the object.</summary>
    void OnScroll(float steps) { }
}
