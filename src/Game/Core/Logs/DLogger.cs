using System.Globalization;
using Brambello.Engine.Time;

namespace Brambello.Game.Core.Logs;

/// <summary>Writes lines with a tag and a colour to the developer's log. The game doesn't use most of it yet.</summary>
public static class DLogger
{
    private static string Now => DeviceClock.LocalNow.ToString("yyyy-MM-dd-HH:mm:ss", CultureInfo.InvariantCulture);

    public static void Log(string format, params object?[] args) => Engine.Hosting.Log.Info("[DLogger] " + Text.Format(format, args));

    public static void TLog(string format, params object?[] args) => Log($"<color=green>[{Now}]</color> " + Text.Format(format, args));

    public static void TLogNetwork(string format, params object?[] args) => Log($"<color=blue>[{Now}]</color> " + Text.Format(format, args));

    public static void Warning(string format, params object?[] args) => Engine.Hosting.Log.Warning("[DLogger] " + Text.Format(format, args));

    public static void Error(string format, params object?[] args) =>
        Engine.Hosting.Log.Error($"[DLogger] <color=red>{Text.Format(format, args)}</color>");

    public static void TError(string format, params object?[] args) =>
        Engine.Hosting.Log.Error($"[DLogger] <color=red>[{Now}]</color> " + Text.Format(format, args));

    /// <param name="context">What it concerns, such as an object of the scene.</param>
    public static void Exception(Exception exception, object? context = null) => Engine.Hosting.Log.Exception(exception, context);

    public static string CurrnetFuncName() => GetCallStackTrace(4);

    public static string CallStackFuncName() => GetCallStackTrace(5);

    /// <summary>Returns the function at a depth of the call stack, empty beyond its end.</summary>
    public static string GetCallStackTrace(int stack)
    {
        string[] calls = Environment.StackTrace.Split(" at ", StringSplitOptions.RemoveEmptyEntries);
        return stack < calls.Length ? calls[stack].Split("()")[0] : "";
    }
}
