using Brambello.Engine.Drawing;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Engine.Time;
using Brambello.Game.Core;

namespace Brambello.Game.Net;

/// <summary>Loads images from a server. The callback gets null when there is none to be had.</summary>
public static class RemoteImages
{
    /// <summary>An image of this width or height stands for one that could not be read.</summary>
    private const int BrokenSide = 8;

    extension(WebManager web)
    {
        /// <summary>Loads an image of the content server, which is downloaded once and then kept on the device.</summary>
        public void RequestTextureURL(string fileName, Action<Texture?> callBack) => web.Start(GetTexture(fileName.Trim(), callBack));

        /// <summary>Loads an image from any address, which is downloaded each time.</summary>
        public void RequestTextureURL2(string url, Action<Texture?> callBack) => web.Start(WebRequestTextureURL(Http.Get(url), url, callBack));
    }

    public static string GetStreamingAssetsPath() => ResourceUtils.ToCacheAssetsPath("texture");

    private static IEnumerator<Wait> GetTexture(string fileName, Action<Texture?> callBack)
    {
        Texture? picture = null;
        if (PathOf(fileName) is { } path && File.Exists(path))
            yield return Wait.For(GetFileTexture(path, kept => picture = kept));
        if (picture is null)
            yield return Wait.For(GetWebRequestTexture(fileName, downloaded => picture = downloaded));
        callBack(picture);
    }

    private static IEnumerator<Wait> GetFileTexture(string path, Action<Texture?> callBack) =>
        WebRequestTextureURL(new((_, cancellation) => File.ReadAllBytesAsync(path, cancellation)), Path.GetFileName(path), callBack);

    private static IEnumerator<Wait> GetWebRequestTexture(string fileName, Action<Texture> callBack)
    {
        if (!WebManager.IsConnectInternet() || Run.Get<GameConfiguration>()?.GetResourcePatchUrl("img") is not { Length: > 0 } folder)
            yield break;

        yield return Wait.For(WebRequestTextureURL(Http.Get(folder + fileName), fileName, picture =>
        {
            if (picture is null)
                return;
            SaveTextureToFile(fileName, picture);
            callBack(picture);
        }));
    }

    private static IEnumerator<Wait> WebRequestTextureURL(Background<byte[]> request, string name, Action<Texture?> callBack)
    {
        yield return Wait.For(WebYieldInstruction.SendWebRequestSync(request, timeout: 0));
        callBack(request.Result is { } file && PictureFiles.Decode(name, file) is { Width: not BrokenSide, Height: not BrokenSide } picture ? picture : null);
    }

    /// <summary>An image that can't be kept is downloaded again the next time.</summary>
    private static void SaveTextureToFile(string fileName, Texture picture)
    {
        if (PathOf(fileName) is not { } path)
            return;

        try
        {
            Directory.CreateDirectory(GetStreamingAssetsPath());
            File.WriteAllBytes(path, PictureFiles.ToJpeg(picture));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The picture {fileName} can't be kept: {e.Message}");
        }
    }

    /// <summary>Null for a name that could lead out of the folder.</summary>
    private static string? PathOf(string fileName) => FileRoots.IsPlainName(fileName) ? $"{GetStreamingAssetsPath()}/{fileName}" : null;
}
