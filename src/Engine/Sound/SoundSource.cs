using Brambello.Engine.Scenes;

namespace Brambello.Engine.Sound;

/// <summary>A source on an object: it falls silent when the object is hidden or destroyed.</summary>
public sealed class SoundSource : Component
{
    public Source Source => field ??= new(SceneWorld.Mixer);

    protected internal override void OnHidden() => Source.Stop();

    protected internal override void OnDestroy() => Source.Stop();
}
