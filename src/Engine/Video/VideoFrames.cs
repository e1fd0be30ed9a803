using SkiaSharp;

namespace Brambello.Engine.Video;

/// <summary>Unpacks the frames of a video one at a time; most of them only say what has changed since the one before.</summary>
internal sealed class VideoFrames : IDisposable
{
    private readonly SKCodec codec;
    private readonly SKCodecFrameInfo[] frames;
    private readonly SKBitmap picture;
    private int shown = -1;

    /// <exception cref="InvalidDataException">It is no video.</exception>
    public VideoFrames(byte[] file)
    {
        codec = SKCodec.Create(new MemoryStream(file)) ?? throw new InvalidDataException("This is no film.");
        frames = codec.FrameInfo;
        if (frames.Length == 0)
            throw new InvalidDataException("This is a single picture.");
        picture = new(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        Length = frames.Sum(static frame => frame.Duration) / 1000.0;
    }

    /// <summary>The length is in seconds.</summary>
    public double Length { get; }

    public int Width => picture.Width;
    public int Height => picture.Height;

    public ReadOnlySpan<byte> Pixels => picture.GetPixelSpan();

    /// <summary>Unpacks the frame of this time; false when it is the one that is there.</summary>
    public bool Show(double position)
    {
        int wanted = FindFrame(position);
        if (wanted == shown)
            return false;

        int prior = shown >= 0 && shown >= frames[wanted].RequiredFrame && shown < wanted ? shown : -1;
        codec.GetPixels(picture.Info, picture.GetPixels(), new SKCodecOptions(wanted, prior));
        shown = wanted;
        return true;
    }

    public void Dispose()
    {
        picture.Dispose();
        codec.Dispose();
    }

    private int FindFrame(double position)
    {
        double end = 0;
        for (int i = 0; i < frames.Length; i++)
            if (position < (end += frames[i].Duration / 1000.0))
                return i;
        return frames.Length - 1;
    }
}
