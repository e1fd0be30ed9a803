using SkiaSharp;

namespace Brambello.Engine.Drawing;

/// <summary>Reads and writes textures in the usual image formats.</summary>
public static class PictureFiles
{
    /// <summary>A few bytes from a server could otherwise ask for gigabytes.</summary>
    private const int LongestSide = 4096;

    private const int JpegQuality = 92;

    /// <summary>Null when the bytes are no image, or one that is too large.</summary>
    public static Texture? Decode(string name, byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is not { Info: { Width: <= LongestSide and var width, Height: <= LongestSide and var height } })
            return null;
        return codec.GetPixels(InfoOf(width, height), out byte[] pixels) == SKCodecResult.Success ? new(name, width, height, use => use(pixels)) : null;
    }

    public static byte[] ToPng(Texture texture) => Encode(texture, SKEncodedImageFormat.Png);

    public static byte[] ToJpeg(Texture texture) => Encode(texture, SKEncodedImageFormat.Jpeg);

    /// <exception cref="IOException">The texture is destroyed.</exception>
    private static byte[] Encode(Texture texture, SKEncodedImageFormat format)
    {
        byte[]? file = null;
        texture.Read(pixels =>
        {
            using var image = SKImage.FromPixelCopy(InfoOf(texture.Width, texture.Height), pixels);
            using var data = image.Encode(format, JpegQuality);
            file = data.ToArray();
        });
        return file ?? throw new IOException($"The picture {texture.Name} is gone.");
    }

    private static SKImageInfo InfoOf(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
}
