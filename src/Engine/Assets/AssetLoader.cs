using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Sound;
using Brambello.Engine.Templates;
using Brambello.Engine.Text;
using Brambello.Engine.Video;

namespace Brambello.Engine.Assets;

/// <summary>Turns archive entries into objects, such as a template, a texture, a sound, a font, or the bytes of a text.</summary>
public sealed class AssetLoader(AssetLibrary library, TemplateLibrary templates, AnimatorLibrary animators)
{
    /// <summary>Null when the archive has nothing of that path and type, or it is damaged.</summary>
    public object? Load(Archive archive, string path, Type type)
    {
        if (archive.Find(path) is not { } entry)
            return null;

        try
        {
            return Load(archive, entry, type);
        }
        catch (Exception e) when (e is InvalidDataException or IOException or ObjectDisposedException)
        {
            Log.Warning($"{archive.Name}: {path} can't be read: {e.Message}");
            return null;
        }
    }

    private object? Load(Archive archive, ArchiveEntry entry, Type type) => entry.Kind switch
    {
        AssetKind.Text or AssetKind.Settings when type == typeof(byte[]) => archive.Read(entry),
        AssetKind.Template when type == typeof(Template) => templates.Find(entry.Name),
        AssetKind.Animator when type == typeof(AnimatorAsset) => animators.Find(entry.Name),
        AssetKind.Sound when type == typeof(Clip) => Clip.Read(entry.Name, archive.Read(entry)),
        AssetKind.Video when type == typeof(VideoClip) => VideoClip.Read(entry.Name, archive.Read(entry)),
        AssetKind.Font when type == typeof(Font) => Run.Of<Fonts>().Load(library, entry.Name),
        AssetKind.Atlas when type == typeof(Atlas) => library.Atlas(entry.Name),
        AssetKind.Texture when type == typeof(Texture) => ReadPicture(archive, entry).Texture,
        AssetKind.Texture when type == typeof(Sprite) => ReadPicture(archive, entry),
        AssetKind.Model when type == typeof(Model) => library.Model(entry.Name),
        _ => null,
    };

    private static Sprite ReadPicture(Archive archive, ArchiveEntry entry) =>
        AtlasFile.Read(entry.Name, () => archive.OpenRead(entry)).Sprites[0];
}
