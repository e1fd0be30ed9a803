namespace Brambello.Engine.Files;

public static class PrivateFolder
{
    /// <summary>Makes sure of a folder that other users of the machine can't look into. On Windows a user's own folders are like that already.</summary>
    /// <exception cref="IOException">All users share the folder, and closing it would lock them out.</exception>
    public static void Create(string path)
    {
        Directory.CreateDirectory(path);
        if (OperatingSystem.IsWindows())
            return;
        if (File.GetUnixFileMode(path).HasFlag(UnixFileMode.StickyBit | UnixFileMode.OtherWrite))
            throw new IOException($"All users of this machine share {path}. Please choose a folder inside, such as {path}/brambello.");
        File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }
}
