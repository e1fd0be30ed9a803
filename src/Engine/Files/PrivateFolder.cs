namespace Brambello.Engine.Files;

public static class PrivateFolder
{
    /// <summary>Makes sure of a folder that other users of the machine can't look into. On Windows a user's own folders are like that already.</summary>
    public static void Create(string path)
    {
        Directory.CreateDirectory(path);
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }
}
