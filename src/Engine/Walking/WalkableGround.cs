using Brambello.Engine.Scenes;

namespace Brambello.Engine.Walking;

/// <summary>Opens its cells to all agents while its object is shown. The object gives the height; the cells count in x and z of the world.</summary>
public sealed class WalkableGround : Component
{
    public WalkGrid Cells
    {
        get;
        set
        {
            field = value;
            if (Running)
                SceneWorld.Walking.GroundsChanged();
        }
    } = WalkGrid.Empty;

    protected internal override void OnEnable() => SceneWorld.Walking.Add(this);

    protected internal override void OnDisable() => SceneWorld.Walking.Remove(this);
}
