/*
 * Stands in for configuration, metrics, logging and game state where views run without a backend.
 * ShownAlone and the sample pages create these objects and hand them to the real services. The
 * answers are fixed, and apart from the logger, which writes to Log, calls have no effect.
 */
using FeatureToggles.Runtime;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.Screens.Samples;

/// <summary>For parts that are shown alone, without a backend.</summary>
public sealed class DefaultConfig : IConfigDefaultsService
{
    /// <summary>
    /// These toggles decide which variants a sample shows. With new_board_ui and new_daily_puzzle
    /// on, UIData.CreateDictionary takes UIObjectsRevamp and UINewDailyPuzzle.
    /// </summary>
    private readonly Dictionary<string, bool> _configurations =
        new()
        {
            ["invite_friends_extra_fb_reward"] = true,
            ["new_board_ui"] = true,
            ["new_daily_puzzle"] = true,
            ["new_menu"] = true,
            ["optimized_engine_object_pool"] = true,
        };

    public bool IsInitialized => true;
    /// <summary>
    /// Both arguments are ignored, so the toggles above hold even after a call.
    /// </summary>
    public void Init(Dictionary<string, bool>? featureToggles, Dictionary<string, string?>? gameplayDefaults) { }
    /// <summary>
    /// A key that isn't listed counts as off, as new_lobby does.
    /// </summary>
    public bool GetToggle(string key) => _configurations.GetValueOrDefault(key);
    public bool GetToggleWithDefaultValueTrue(string key) => false;
    /// <summary>
    /// Hands back the caller's own default, so a sample runs with the values written in the code
    /// that asks.
    /// </summary>
    public T GetClientDefault<T>(string key, T defaultValue) => defaultValue;
}

/// <summary>
/// Lets services that demand a reporter be constructed while nothing is sent.
/// </summary>
public sealed class MetricsReporterSubstitute : IMetricsReporter
{
    public void Send(string name, params MetricDimension[] dimensions) { }
    public void Send(string name, float value, params MetricDimension[] dimensions) { }
}

/// <summary>Writes to the program's own log.</summary>
public sealed class EditorLogger : ILogger
{
    public void LogInternal(string message, string tag, object? context = null) => Log.Info(Tagged(tag, message));
    public void WarningInternal(string message, string tag, object? context = null) => Log.Warning(Tagged(tag, message));
    public void WarningInternal(string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null) =>
        Log.Warning(With(payload, tag, message));
    public void Error(string message, object? context = null) => Log.Error(message);
    public void Error(string message, string tag, object? context = null) => Log.Error(Tagged(tag, message));
    public void Error(string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null) =>
        Log.Error(With(payload, tag, message));
    /// <summary>
    /// The three overloads write the same: the exception goes to the log without tag, payload or
    /// context.
    /// </summary>
    public void Exception(Exception exception, object? context = null) => Log.Exception(exception);
    public void Exception(Exception exception, string tag, object? context = null) => Log.Exception(exception);
    public void Exception(Exception exception, Dictionary<string, object?> payload, string tag = "Global", object? context = null) =>
        Log.Exception(exception);

    private static string Tagged(string tag, string message) => $"|{tag}| {message}";

    /// <summary>
    /// Tag "Global", message "Failed" and a payload of id 7 give "|Global| Failed, extraParams: id
    /// = 7". Several entries are separated by commas.
    /// </summary>
    private static string With(Dictionary<string, object?> payload, string tag, string message) =>
        $"{Tagged(tag, message)}, extraParams: {string.Join(", ", payload.Select(static entry => $"{entry.Key} = {entry.Value}"))}";
}

/// <summary>
/// Has no state, so separate instances can serve as IGameMoment and as ILobbySight and still agree.
/// </summary>
public sealed class InLobby : IGameMoment, ILobbySight
{
    public bool IsInLobby => true;
    public bool IsInLevel => false;
    public bool IsCovered => false;
}
