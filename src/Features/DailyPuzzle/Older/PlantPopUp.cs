/*
 * Shows how far the plant has grown for the date the popup was opened with, and offers that day's
 * level. Activate stores the arguments, listens for game state changes and calls Refresh, which
 * draws the progress, plant, description and play button from the quest and the arguments.
 * Construct must supply the quest first, because Refresh draws nothing without it.
 */
using Core.Signal;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using UI.PopUpNs;
using UI.Sorvander;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.Plant.PlantPopUpNS;

/// <summary>
/// Fixed when the popup is opened: Refresh takes the completed flag from here and doesn't ask the
/// quest again.
/// </summary>
public sealed class PlantPopUpArguments(DateTime dateTime, bool playAnimations, bool isAllDaysCompleted) : ScreenArguments
{
    public DateTime dateTime { get; } = dateTime;
    public bool playAnimations { get; } = playAnimations;
    public bool isAllDaysCompleted { get; } = isAllDaysCompleted;
}

/// <summary>How far the month's plant has grown, and the way to the next day. Only used if <c>new_daily_puzzle</c> is false.</summary>
public sealed class PlantPopUp : PopUp
{
    public const string ScreenName = "PlantPopUp";

    private const float PlantSize = 420;

    private readonly PlantPopUpProgressController plantPopUpProgressController = new();
    private readonly PlantController _plant = new(PlantSize);
    private readonly SceneObject plantPopUpDescription;
    private readonly DailyQuestLobbyPlayButton dailyQuestLobbyPlayButton = new();
    private PlantPopUpArguments? plantPopUpArguments;
    private IPlantQuest _quest = null!;

    [Template(ScreenName)]
    public PlantPopUp() => Screen(
        BackGroundImage = Shade(),
        PopUpContainer = Popup(ForFree, "Your plant", 1350, OnCloseButtonDown,
            GardenBed(560, _plant.Bottom(36)),
            plantPopUpProgressController.Top(590),
            plantPopUpDescription = Label("Win a level every day and watch it grow!", LargeInk, 840, lines: 2).Top(906),
            dailyQuestLobbyPlayButton.Bottom(36)).At(0, 0))
        .With(this);

    [Inject]
    public void Construct(IPlantQuest quest) => _quest = quest;

    [Sample("plant")]
    public static SceneObject FiveDays()
    {
        var popup = new PlantPopUp();
        // Called by hand with fixed answers, since Refresh would otherwise return early and leave
        // the sample undrawn.
        popup.Construct(new FiveDaysInJune());
        return SampleOpening.Open(popup, new PlantPopUpArguments(new DateTime(2026, 6, 6), playAnimations: true, isAllDaysCompleted: false));
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Arguments of another type throw here; null passes the cast and makes Refresh return
        // early.
        plantPopUpArguments = (PlantPopUpArguments)screenArguments!;
        // The two states are ignored: a change of any kind closes the popup.
        ListenWhileOpen<GameStateChangedSignal>((GameState _, GameState _) => Close());
        Refresh();
    }

    public void Refresh()
    {
        if (plantPopUpArguments is not { } arguments || _quest is not { } quest)
            return;
        var progress = quest.GetPlantProgressData(arguments.dateTime);
        plantPopUpProgressController.Initialize(quest.GetTargetPlantId(arguments.dateTime), progress, arguments.playAnimations);
        var stage = PlantStages.GetPlantStageSprite(arguments.dateTime, progress.currentStage, PlantSize);
        if (arguments.playAnimations)
            _plant.PlayGrowAnimation(stage);
        else
            _plant.DisplayPlant(stage);
        // The invitation to win a level only fits while days are open. Once all are completed, it
        // is hidden and the play button is deactivated.
        plantPopUpDescription.Active = !arguments.isAllDaysCompleted;
        if (arguments.isAllDaysCompleted)
            dailyQuestLobbyPlayButton.DeactivatePlayButton();
        else
            dailyQuestLobbyPlayButton.UpdatePlayButton(arguments.dateTime, LocalizationUtil.GetLocalizedDay(arguments.dateTime));
    }

    public void OnCloseButtonDown() => Close();

    protected override void LateStart()
    {
        fadeAnimationOpenDuration = 0.5f;
        fadeAnimationCloseDuration = 0.2f;
    }

    /// <summary>
    /// Five won days for the sample: days 1 to 5 are completed and the 6th is next, which is also
    /// the date that FiveDays passes in its arguments.
    /// </summary>
    private sealed class FiveDaysInJune : IPlantQuest
    {
        public int GetTargetPlantId(DateTime date) => 6;
        public PlantProgressData GetPlantProgressData(DateTime date) => PlantProgressData.Of(date, 5);
        public bool IsDayCompleted(DateTime date) => date.Day <= 5;
        public DateTime GetClosestAvailableDateTime() => new(2026, 6, 6);
        public bool IsAllDaysCompleted() => false;
    }
}
