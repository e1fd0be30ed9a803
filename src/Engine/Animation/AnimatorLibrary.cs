using Brambello.Engine.Assets;
using Brambello.Engine.Templates;

namespace Brambello.Engine.Animation;

/// <summary>Loads animators by name.</summary>
public sealed class AnimatorLibrary(AssetLibrary assets, TemplateLibrary templates)
{
    private readonly Dictionary<string, AnimatorAsset?> loaded = [];
    private int version = -1;

    /// <summary>Null when there is none of that name or its file is broken. Faults are reported like those of templates.</summary>
    public AnimatorAsset? Find(string name)
    {
        if (version != assets.Version)
            loaded.Clear();
        version = assets.Version;
        return loaded.TryGetValue(name, out var animator) ? animator : loaded[name] = Read(name);
    }

    private AnimatorAsset? Read(string name) =>
        assets.Text(AssetKind.Animator, name) is { } xml ? AnimatorReader.Read(xml, (line, message) => templates.Problem(name, line, message)) : null;
}
