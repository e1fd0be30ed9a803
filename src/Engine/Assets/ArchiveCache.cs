using Brambello.Engine.Hosting;
using Brambello.Engine.Net;

namespace Brambello.Engine.Assets;

/// <summary>
/// Archives from a server, kept in folders of the player's data. They are found by name and hash,
/// so one that has changed never stands in for another.
/// </summary>
public sealed class ArchiveCache
{
    private readonly List<string> folders = [];

    /// <summary>Adds a folder to those that are searched. From now on downloads go there.</summary>
    /// <exception cref="IOException">The folder can't be made.</exception>
    public void Use(string folder)
    {
        Directory.CreateDirectory(folder);
        folders.Remove(folder);
        folders.Insert(0, folder);
    }

    /// <summary>Deletes a folder with its archives. False when one of them is open or can't be deleted.</summary>
    public bool Delete(string folder)
    {
        try
        {
            foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
                File.OpenHandle(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None).Dispose();
            Directory.Delete(folder, recursive: true);
            folders.Remove(folder);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public bool Has(string name, string hash) => Find(name, hash) is not null;

    /// <summary>Opens an archive, from a known folder if one has it, else from its address if there is one. It then lies in the folder for downloads.</summary>
    /// <param name="size">The bytes that the archive has, as announced with its hash.</param>
    public Background<Archive> Load(string? address, string name, string hash, long size)
    {
        string? held = Find(name, hash);
        string? folder = folders.FirstOrDefault();
        var web = Transport.Instance.Web;
        return new(async (progress, cancellation) =>
        {
            string place = PathIn(folder ?? throw new IOException("There is no folder for downloads."), name, hash);
            if (held is not null && await Reuse(held, place, hash, cancellation) is { } archive)
                return archive;
            if (address is null)
                throw new FileNotFoundException($"{name} is not in the cache any more.");
            await Store(place, hash, file => Http.Download(web, address, file, size, progress, cancellation));
            return Archive.Open(place);
        });
    }

    private string? Find(string name, string hash) => folders.Select(folder => PathIn(folder, name, hash)).FirstOrDefault(File.Exists);

    /// <summary>The hash is a folder, so that the file has the archive's own name.</summary>
    private static string PathIn(string folder, string name, string hash) => $"{folder}/{hash.ToLowerInvariant()}/{name}";

    /// <summary>Null when the file is damaged; it is deleted then.</summary>
    private static async Task<Archive?> Reuse(string held, string place, string hash, CancellationToken cancellation)
    {
        try
        {
            using (var content = File.OpenRead(held))
            {
                if (held == place)
                    Verify(content, hash);
                else
                    await Store(place, hash, file => content.CopyToAsync(file, cancellation));
            }

            return Archive.Open(place);
        }
        catch (InvalidDataException)
        {
            File.Delete(held);
            return null;
        }
    }

    /// <summary>Writes a file that gets its name only when its content is the right one.</summary>
    private static async Task Store(string path, string hash, Func<Stream, Task> write)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string fresh = path + ".new";
        // This stands outside the try, because a file that another download has open must not be deleted below.
        var file = new FileStream(fresh, FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        try
        {
            using (file)
            {
                await write(file);
                file.Flush(flushToDisk: true);
                file.Position = 0;
                Verify(file, hash);
            }

            File.Move(fresh, path, overwrite: true);
        }
        finally
        {
            File.Delete(fresh);
        }
    }

    /// <summary>An archive opens when its index is whole. Damage in an entry would only show when the game needs it.</summary>
    private static void Verify(FileStream file, string hash)
    {
        if (!ContentHash.Of(file).Equals(hash, StringComparison.OrdinalIgnoreCase))
            throw new InvalidDataException($"The content of {file.Name} is not the one that was announced.");
    }
}
