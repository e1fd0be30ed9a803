namespace Brambello.App;

/// <summary>Decides how often a frame is drawn. A window that nobody attends to leaves the processor to others.</summary>
internal sealed class DrawingPace
{
    /// <summary>Seconds without a touch, a key or a move of the mouse after which nobody is taken to be playing.</summary>
    private const double IdleAfter = 20;

    /// <summary>An unattended window draws at most this often, in seconds, and rests this many times as long as a frame takes.</summary>
    private const double UnattendedInterval = 1 / 30.0, UnattendedRest = 8;

    /// <summary>Seconds after which an unchanged frame is shown again: a desktop may lose what it covers.</summary>
    private const double RefreshTime = 0.5;

    private double untouchedFor, shownFor, drawingTime;

    public void Pass(double seconds, bool isTouched)
    {
        untouchedFor = isTouched ? 0 : untouchedFor + seconds;
        shownFor += seconds;
    }

    public bool IsDue(bool hasFocus, bool hasChanged)
    {
        if (shownFor >= RefreshTime)
            return true;
        bool isAttended = untouchedFor < (hasFocus ? IdleAfter : 1);
        return hasChanged && (isAttended || shownFor >= Math.Max(UnattendedInterval, drawingTime * UnattendedRest));
    }

    public void Drawn(double seconds)
    {
        drawingTime = seconds;
        shownFor = 0;
    }
}
