/*
 * Counts down in the steps of the board: Activate sets the time, and EachStep lowers it, writes it
 * and raises TimeIsDone at the end.
 */
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Lobby.Widgets;

/// <summary>Writes minutes and seconds down to nothing, in the steps of the board.</summary>
public sealed class CountDownController(LocalizedText timeText) : Component, IEachStep
{
    private float currentTime = 10;
    private bool isActivated;

    /// <summary>From how many seconds it counts.</summary>
    public float TimeLimit { get; private set; }

    /// <summary>
    /// Static, so a subscriber hears of every countdown and has to check the argument for its own.
    /// </summary>
    public static event Action<CountDownController>? TimeIsDone;

    public void SetTimeLimit(float seconds) => TimeLimit = seconds;
    public void Activate(float seconds)
    {
        TimeLimit = seconds;
        currentTime = seconds;
        isActivated = true;
    }

    public void EachStep()
    {
        if (!isActivated)
            return;
        currentTime -= GameHost.Current.StepSeconds;
        timeText.SetNonLocalizedText(GetStringOfRestTime(currentTime));
        if (currentTime >= 0)
            return;
        // Cleared before the event, so that a handler can call Activate again at once.
        isActivated = false;
        TimeIsDone?.Invoke(this);
    }

    public static string GetStringOfRestTime(float seconds)
    {
        // Rounded to the nearest second before it is split: 59.6 becomes 60 and reads "01:00".
        var whole = (int)MathF.Round(seconds);
        return $"{InToTimeString(whole / 60)}:{InToTimeString(whole % 60)}";
    }

    public static string InToTimeString(int number) => number <= 9 ? $"0{number}" : $"{number}";
}
