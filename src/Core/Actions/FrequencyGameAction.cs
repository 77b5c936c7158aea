/*
 * Wraps an action and counts attempts and showings in PlayerPrefs under an id; wrappers with the
 * same id share these counts. Run adds an attempt and then either starts the inner action or
 * completes at once. Once started, the wrapper ends by completing, whether the inner action
 * completes, is cancelled or throws, so that a queue can move on.
 */
using Nelvora.Engine.Containers;
using Nelvora.Engine.Storage;

namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>Shows another action only on certain attempts, and only a limited number of times. The counts are stored.</summary>
public class FrequencyGameAction : GameAction
{
    public const string ShownProperty = "_shown", ShowAttemptProperty = "_showAttempt";

    private readonly string _id;
    private readonly IAction _actionToExecute;
    private readonly int _frequency, _firstRun, _capping;
    private Container? _diContainer;
    private bool _actionToExecuteCancelled;

    public FrequencyGameAction(string id, IAction actionToExecute, int frequency, int firstRun, int capping, int priority) : base(priority)
    {
        _id = id;
        _actionToExecute = actionToExecute;
        // At least 1, since ShowsOn divides by it.
        _frequency = Math.Max(frequency, 1);
        _firstRun = Math.Max(firstRun, 1);
        // Zero or less means no limit.
        _capping = Math.Max(capping, 0);
        // If the inner action is cancelled before its turn, Run neither starts nor counts it.
        actionToExecute.Cancelled += _ => _actionToExecuteCancelled = true;
    }

    public Action? OnCompleteActionCallback { get; set; }

    /// <summary>Whether the next run would show something.</summary>
    public override bool ShouldBlockFlow => !IsCapped && ShowsOn(GetPlayerPref(_id, ShowAttemptProperty, 0) + 1);

    private bool IsCapped => _capping > 0 && GetShownCount(_id) >= _capping;

    [Inject]
    public void Inject(Container diContainer) => _diContainer = diContainer;

    public static int GetShownCount(string id) => GetPlayerPref(id, ShownProperty, 0);
    public static int GetPlayerPref(string id, string propertySuffix, int defaultValue) =>
        PlayerPrefs.Current.GetInt(id + propertySuffix, defaultValue);

    public static void SetPlayerPref(string id, string propertySuffix, int value)
    {
        PlayerPrefs.Current.Set(id + propertySuffix, value);
        PlayerPrefs.Current.Flush();
    }

    public override void Run()
    {
        base.Run();
        // Checked before the attempt is counted, so attempts stand still once the limit is
        // reached.
        if (_actionToExecuteCancelled || IsCapped)
        {
            Complete();
            return;
        }
        Count(ShowAttemptProperty, 1);
        if (ShowsOn(GetPlayerPref(_id, ShowAttemptProperty, 0)))
            Execute();
        else
            Complete();
    }

    public override void Complete()
    {
        base.Complete();
        // Called after the Completed handlers, and also when nothing was shown.
        OnCompleteActionCallback?.Invoke();
    }

    public override string ToString() =>
        $"[{GetType().Name}, priority: {Priority}, id: {_id}, frequency: {_frequency}, firstRun: {_firstRun}, capping {_capping}]";

    /// <summary>
    /// With _firstRun 2 and _frequency 3, attempts 2, 5 and 8 show something: (5 - 2) % 3 is 0.
    /// Attempt 1 is too early, and for attempt 4 the remainder is 2.
    /// </summary>
    private bool ShowsOn(int attempt) => attempt >= _firstRun && (attempt - _firstRun) % _frequency == 0;

    private void Execute()
    {
        // Counted before the start: the inner action may end within Run, and Completed handlers
        // would otherwise read the old count.
        Count(ShownProperty, 1);
        try
        {
            _diContainer?.Inject(_actionToExecute);
            _actionToExecute.Completed += OnFinished;
            _actionToExecute.Cancelled += OnFinished;
            _actionToExecute.Run();
        }
        catch (Exception error)
        {
            Logger?.Error($"Error while triggering frequency action. {error.Message}");
            // Takes both counts back, so the next run repeats this attempt: if attempt 5 fails, 4
            // is stored and 5 comes again.
            Count(ShownProperty, -1);
            Count(ShowAttemptProperty, -1);
            OnFinished(_actionToExecute);
        }
    }

    private void OnFinished(IAction action)
    {
        action.Completed -= OnFinished;
        action.Cancelled -= OnFinished;
        Complete();
    }

    private void Count(string property, int by) => SetPlayerPref(_id, property, GetPlayerPref(_id, property, 0) + by);
}
