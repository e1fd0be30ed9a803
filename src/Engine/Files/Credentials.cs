using Brambello.Engine.Hosting;

namespace Brambello.Engine.Files;

/// <summary>Secrets by key, each in a file that only the user can read. A failure of the disk is logged, and costs the secret.</summary>
public static class Credentials
{
    private static string Folder => Run.Of<FileRoots>().Persistent + "/credentials";

    /// <summary>Empty when there is none.</summary>
    public static string Get(string key)
    {
        try
        {
            return File.Exists($"{Folder}/{key}") ? File.ReadAllText($"{Folder}/{key}") : "";
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e);
            return "";
        }
    }

    /// <summary>An empty secret removes the file.</summary>
    public static void Set(string key, string secret)
    {
        string path = $"{Folder}/{key}";
        try
        {
            if (File.Exists(path))
                File.Delete(path);
            if (secret.Length == 0)
                return;

            PrivateFolder.Create(Folder);
            AtomicFile.WriteText(path, secret);
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e);
        }
    }
}
