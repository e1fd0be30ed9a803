using System.Text;

namespace Brambello.Engine.Files;

/// <summary>Writes files so that a reader, or the next start after a crash, finds the old one or the new one, never a part.</summary>
public static class AtomicFile
{
    /// <summary>In milliseconds. The waits before it are shorter, and all together take a tenth of a second: the game stands still meanwhile.</summary>
    private const int LongestWait = 14;

    /// <exception cref="IOException">The file could not be written. The old one is as it was, or already where it is to be kept.</exception>
    public static void WriteText(string path, string text) => WriteBytes(path, Encoding.UTF8.GetBytes(text));

    /// <inheritdoc cref="WriteText"/>
    /// <param name="survivesPowerCut">Waits until the disk has it. Without, the file outlives a crash of the game alone, and the write is quick.</param>
    /// <param name="keptAs">Where the file that is replaced stays, if anywhere.</param>
    public static void WriteBytes(string path, ReadOnlySpan<byte> bytes, bool survivesPowerCut = true, string? keptAs = null)
    {
        string whole = Path.GetFullPath(path);
        Directory.CreateDirectory(Path.GetDirectoryName(whole)!);
        string fresh = whole + ".new";
        try
        {
            using (var file = new FileStream(fresh, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0))
            {
                file.Write(bytes);
                if (survivesPowerCut)
                    file.Flush(flushToDisk: true);
            }

            Replace(whole, fresh, keptAs);
        }
        catch
        {
            TryDelete(fresh);
            throw;
        }
    }

    /// <summary>On Windows no file can be replaced while a virus scanner or the like looks into it, which takes a moment.</summary>
    private static void Replace(string whole, string fresh, string? keptAs)
    {
        for (int wait = 1; ; wait++)
        {
            try
            {
                if (keptAs is not null && File.Exists(whole))
                    File.Replace(fresh, whole, keptAs, ignoreMetadataErrors: true);
                else
                    File.Move(fresh, whole, overwrite: true);
                return;
            }
            catch (Exception e) when (wait <= LongestWait && OperatingSystem.IsWindows() && e is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(wait);
            }
        }
    }

    private static void TryDelete(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The failure that matters is the one on its way to the caller.
        }
    }
}
