namespace Brambello.Engine.Sound;

/// <summary>
/// Plays one clip at a time. Its position follows the mixer's clock alone, so the game hears the same
/// beginnings and ends with a sound device and without one. Main thread only.
/// </summary>
public sealed class Source(Mixer mixer)
{
    private enum State { Stopped, Playing, Paused }

    private State state;
    private double from, since;
    private Ticket ticket;

    /// <summary>Another clip stops the one that plays.</summary>
    public Clip? Clip
    {
        get;
        set
        {
            if (field == value)
                return;
            Stop();
            field = value;
        }
    }

    /// <summary>1 as recorded.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value > 0 && float.IsFinite(value) ? value : 0;
            Tell();
        }
    } = 1;

    public bool Loop
    {
        get;
        set
        {
            Settle();
            field = value;
            Tell();
        }
    }

    /// <summary>Speed and pitch of the sound, 1 as recorded.</summary>
    public float Pitch
    {
        get;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegativeOrZero(value);
            Settle();
            field = value;
            Tell();
        }
    } = 1;

    /// <summary>Seconds that it can still be heard after it was stopped or paused; for the game it is silent at once.</summary>
    public float FadeOut
    {
        get;
        set
        {
            field = value;
            Tell();
        }
    }

    /// <summary>False while paused and after the end.</summary>
    public bool Playing => state == State.Playing && (Loop || Passed < Clip!.Length);

    /// <summary>Seconds into the clip; 0 when stopped or at the end.</summary>
    public double Position => state == State.Paused ? from : Playing ? Passed % Clip!.Length : 0;

    private double Passed => from + (mixer.Time - since) * Pitch;

    /// <summary>Plays from the beginning.</summary>
    public void Play()
    {
        Stop();
        if (Clip is not null)
            Start();
    }

    public void Pause()
    {
        if (!Playing)
            return;

        Settle();
        state = State.Paused;
        mixer.Stop(ticket);
    }

    /// <summary>Goes on where it was paused.</summary>
    public void Resume()
    {
        if (state == State.Paused)
            Start();
    }

    public void Stop()
    {
        if (state == State.Playing)
            mixer.Stop(ticket);
        state = State.Stopped;
        from = 0;
    }

    private void Start()
    {
        state = State.Playing;
        since = mixer.Time;
        ticket = mixer.Start(new Order(Clip, from, Loop, Volume, Pitch, FadeOut));
    }

    /// <summary>Keeps the present position, before something changes that it is computed from.</summary>
    private void Settle()
    {
        if (state != State.Playing)
            return;

        if (!Playing)
            state = State.Stopped;
        from = Position;
        since = mixer.Time;
    }

    private void Tell()
    {
        if (Playing)
            mixer.Change(ticket, new Order(Clip, Position, Loop, Volume, Pitch, FadeOut));
    }
}
