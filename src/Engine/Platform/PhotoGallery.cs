using Brambello.Engine.Drawing;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Platform;

/// <summary>Keeps the player's pictures as files. An album is a folder.</summary>
public sealed class PhotoGallery
{
    /// <summary>Lies among the game's own data, unless the host sets the folder of the user's pictures.</summary>
    public string Folder { get => field ??= Run.Of<FileRoots>().Persistent + "/pictures"; set; }

    /// <summary>A desktop asks for no permission.</summary>
    public bool MayWrite { get; set; } = true;

    /// <summary>Writes a PNG; a name that is taken gets a number. False when that failed.</summary>
    public bool Save(Texture picture, string album, string fileName)
    {
        try
        {
            byte[] png = PictureFiles.ToPng(picture);
            string folder = Directory.CreateDirectory(Path.Combine(Folder, album)).FullName;
            string path = Path.Combine(folder, fileName);
            for (int number = 2; File.Exists(path); number++)
                path = Path.Combine(folder, $"{Path.GetFileNameWithoutExtension(fileName)}_{number}.png");

            using var file = new FileStream(path, FileMode.CreateNew);
            file.Write(png);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{fileName} can't be saved: {e.Message}");
            return false;
        }
    }
}
