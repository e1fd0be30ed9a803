namespace Brambello.Game.Tools.Simulator;

public enum SimulatorState { Idle, Running, Terminated }

/// <summary>A statistics file holds one row for the stage, or one for each play.</summary>
public enum LogForamtType { Summery, Raw }

/// <summary>What all tasks share. The fields are those of the configuration file.</summary>
public sealed class PuzzleSimulatorConfig
{
    public LogForamtType mLogFormatType = LogForamtType.Raw;

    /// <summary>The folder of the statistics files. When it is empty, the usual one is taken.</summary>
    public string mLogSavePath = "";

    /// <summary>The limit of a play that doesn't take its stage's own. No play has more moves than this.</summary>
    public int mDefaultLimitCount = 300;

    /// <summary>A play is lost when it needs more reshuffles in a row than this.</summary>
    public int mRegenLimitCount = 4;
}
