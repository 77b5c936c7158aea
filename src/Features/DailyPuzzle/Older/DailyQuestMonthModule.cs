/*
 * Shows one month at a time, with its calendar, plant, progress and completion card. Initialize
 * and the two arrows all lead to SetDateToCalender, which settles the date, stores it in the month
 * logic and then redraws each part from it. The calendar in turn drives the shared play button.
 * Months holds the displayed date and the limits for browsing, and needs the injected
 * DailyQuestService, so Construct must come before Initialize.
 */
using Data.DataBaseNS;
using Data.PlantDataNS;
using DefaultNamespace;
using Nelvora.Game.Calendar;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using UI.Plant;
using UI.Plant.PlantPopUpNS;
using UI.Sorvander;
using static Nelvora.Game.Presentation.Theme.Pieces;
using TimeProvider = Core.TimeProvider;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>A month of the older calendar, and the plant that grows with it. Only used if <c>new_daily_puzzle</c> is false.</summary>
public sealed class DailyQuestMonthModule : Component
{
    private const float PlantSize = 330;

    private readonly KalenderController kalenderController;
    private readonly PlantController _plant = new(PlantSize);
    private readonly PlantPopUpProgressController plantPopUpProgressController = new();
    private readonly LocalizedText monthCompletedText = Label("", LargeInk, 780);
    private readonly SceneObject _window, _completed, _nextButton, _previousButton;
    private MonthModuleLogicUnit? monthModuleLogicUnit;
    private DailyQuestService _quest = null!;

    public DailyQuestMonthModule()
    {
        // Made before the layout because the calendar controller writes to both, while this module
        // places them outside the calendar's panel.
        var (title, play) = (Ribbon("", 760, Orange, 160), new DailyQuestLobbyPlayButton());
        kalenderController = new KalenderController(title, play);
        Group(0, 0,
            Panel(1010, 1470,
                _window = SceneHeader("plantWindow", 408, 0, _plant.Bottom(40)),
                plantPopUpProgressController.Top(412),
                kalenderController.Top(690)).Top(284),
            title.Top(186),
            _previousButton = IconButton("back", DisplayPrevMonth, Blue, 112).Top(420, -420).SceneObject,
            _nextButton = IconButton("next", DisplayNextMonth, Blue, 112).Top(420, 420).SceneObject,
            play.Top(1800),
            _completed = Card(Cream, 860, 170, monthCompletedText).Top(1836).Off()).Fill().With(this);
        plantPopUpProgressController.Transform.LocalScale = new System.Numerics.Vector3(0.86f);
    }

    private static DateTime Now => TimeProvider.Current.Now;

    /// <summary>Created again on another day, since the page may stay open for a long time.</summary>
    private MonthModuleLogicUnit Months
    {
        get
        {
            // With no unit yet the left side is null, which differs from today's date, so the
            // first read creates one too. A new unit gets today's date and doesn't take over the
            // month displayed before.
            if (monthModuleLogicUnit?.Today.Date != Now.Date)
                monthModuleLogicUnit = new(_quest.GetOriginDateTime(), Now, Now);
            return monthModuleLogicUnit!;
        }
    }

    [Inject]
    public void Construct(DailyQuestService quest) => _quest = quest;

    /// <param name="isDayWon">If true, the plant's growth is shown.</param>
    public void Initialize(bool isDayWon) => SetDateToCalender(Months.GetCurrentDisplayingDateCopy(), isDayWon);

    public void DisplayNextMonth() => Display(1);
    public void DisplayPrevMonth() => Display(-1);

    private void Display(int months)
    {
        // AddMonths shortens the day where needed, as from 31 March to 28 February. From 30 April
        // it gives 30 March, which SetDateToCalender then moves to the end of the month.
        var candidate = Months.GetCurrentDisplayingDateCopy().AddMonths(months);
        if (Months.isDateValid(candidate))
            SetDateToCalender(candidate, playAnimation: false);
    }

    private void SetDateToCalender(DateTime date, bool playAnimation)
    {
        var isCurrent = Months.IsCurrentRealTimeMonth(date);
        // The current month stops at today, so that later days stay closed. An earlier month is
        // shown from its last day, with the whole month open.
        date = isCurrent ? Now : MonthModuleLogicUnit.LastDayOf(date);
        // Stored before the arrows are updated below, since CanDisplay counts from the stored
        // date.
        Months.SetCurrentDisplayingDate(date);
        kalenderController.Initialize(date.Date, isCurrent);
        // From December to February the window is drawn without its summer part.
        _window.GetInChildren<Image>(includeInactive: true)!.Sprite = date.Month is 12 or 1 or 2
            ? Without("plantWindow", "summer")
            : Picture("plantWindow");
        ShowPlant(date, playAnimation);
        UpdateMonthCompleteText(date);
        // An arrow is visible only if its step leads to a valid month, the same test that Display
        // makes.
        _nextButton.Active = CanDisplay(1);
        _previousButton.Active = CanDisplay(-1);

        bool CanDisplay(int months) => Months.isDateValid(Months.GetCurrentDisplayingDateCopy().AddMonths(months));
    }

    private void ShowPlant(DateTime date, bool isDayWon)
    {
        var progress = QuestData.GetPlantProgressData(date);
        // A month without plant data uses container 0 instead of failing.
        plantPopUpProgressController.Initialize(
            PlantYearDataContainer.GetPlantMonthDataContainer(date.Year, date.Month)?.PlantStageContainerId ?? 0, progress, isDayWon);
        var stage = PlantStages.GetPlantStageSprite(date, progress.currentStage, PlantSize);
        // Both branches end with the same stage; only after a win is the growth towards it played.
        if (isDayWon)
            _plant.PlayGrowAnimation(stage);
        else
            _plant.DisplayPlant(stage);
    }

    private void UpdateMonthCompleteText(DateTime date)
    {
        // The card appears only when each day is won: 29 of 30 hides it, 30 of 30 shows it. It
        // lies near the play button, which the calendar hides if no day is open.
        _completed.Active = QuestData.GetMonthCompleteRatio(date) is var month && month.completedDays == month.totalDaysInMonth;
        // The month's name is translated separately and put in place of the marker, so each
        // translation of the sentence must contain that marker exactly. The text is set even while
        // the card is hidden.
        monthCompletedText.SetNonLocalizedText(LocalizationUtil.BeginLarge(LocalizationUtil.GetTranslation("MONTH_COMPLETED", fixForRTL: true)
            .Replace("{[MONTH]}", LocalizationUtil.GetTranslation(date.GetMonthLocalizationKey(), fixForRTL: true))));
    }
}
