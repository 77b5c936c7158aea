using Data.DataBaseNS;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.Sorvander;

/// <summary>A day of the older calendar.</summary>
public sealed class DayButton : Component, IDayOfCalendar
{
    private readonly KalenderController _calendar;
    private readonly DayFace _face;

    public DayButton(KalenderController calendar)
    {
        _calendar = calendar;
        _face = new DayFace(OnClickDown);
        _face.SceneObject.With(this);
    }

    public DailyPuzzleDayButtonData dayButtonData { get; private set; } = null!;

    public void UpdateDayButtonData(DailyPuzzleDayButtonData data)
    {
        dayButtonData = data;
        Deselect();
    }

    public void Select() => _face.Select();
    public void Deselect() => _face.Show(dayButtonData);

    private void OnClickDown()
    {
        if (dayButtonData.IsOpen)
            _calendar.OnDateButtonDown(this);
    }
}

/// <summary>
/// The older calendar of daily levels. It goes by the device's days, and by what the device knows of them.
/// Only used if <c>new_daily_puzzle</c> is false.
/// </summary>
public sealed class KalenderController : DayButtonGroup<DayButton>
{
    private readonly DailyQuestLobbyPlayButton _dailyQuestLobbyPlayButton;

    /// <param name="calenderText">Names the month.</param>
    /// <param name="dailyQuestLobbyPlayButton">Plays the chosen day.</param>
    public KalenderController(LocalizedText calenderText, DailyQuestLobbyPlayButton dailyQuestLobbyPlayButton) : base(calenderText)
    {
        _dailyQuestLobbyPlayButton = dailyQuestLobbyPlayButton;
        Group(Width, Height).With(this);
        GenerateDayButtons(() => new DayButton(this));
    }

    /// <param name="dateTime">Today, or the last day of an earlier month.</param>
    /// <param name="isRealTimeCurrentMonth">Days that are still to come can't be played.</param>
    public void Initialize(DateTime dateTime, bool isRealTimeCurrentMonth)
    {
        SetButtonData(new DailyPuzzleCalenderData(dateTime, isRealTimeCurrentMonth, QuestData.IsDayCompleted));
        if (DayButtons.FindLast(static button => button.dayButtonData.IsOpen) is { } open)
            OnDateButtonDown(open);
        else
            _dailyQuestLobbyPlayButton.DeactivatePlayButton();
    }

    public void OnDateButtonDown(DayButton dayButton)
    {
        DeselectAllButtons();
        dayButton.Select();
        var day = dayButton.dayButtonData.dateTime;
        _dailyQuestLobbyPlayButton.UpdatePlayButton(day, LocalizationUtil.GetLocalizedDay(day));
    }
}
