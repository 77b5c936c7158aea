/*
 * Places the coin button and the video button, in a column for the popup or side by side next to
 * the calendar, and decides which of them are visible. SetCoolDownButtonsState runs on wake and at
 * each change of the tickets; its two flags also feed Height, which the popup uses for its own
 * size. ReportClick is shared by both buttons and picks the signal by where they stand.
 */
using Data.DataBaseNS;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS.DailyPuzzleV2;

/// <summary>Whether the player had just lost a level when the tickets were gone.</summary>
public sealed class DailyPuzzleFailThroughOutOfTicketsSignal : Signal<bool>;

/// <summary>Shows players without a ticket how to get the next one: with coins or a video. The configuration decides which.</summary>
public sealed class DailyPuzzleAdsHolder : GameView
{
    private const float Gap = 32;

    private readonly DailyPuzzleAdsButton _adsButton;
    private readonly DailyPuzzleSkipButton _skipButton;

    public DailyPuzzleAdsHolder(DailyPuzzleAdsButton.ReasonState reason)
    {
        var isInPopup = reason == DailyPuzzleAdsButton.ReasonState.OutOfTicketScreen;
        _adsButton = new(reason);
        _skipButton = new(isInPopup);
        if (isInPopup)
            Column(Gap, _skipButton, _adsButton).With(this);
        else
            Group(1085, 240, _skipButton.Left(8), _adsButton.Right(8)).With(this);
    }

    public bool AdsButtonIsEnable { get; private set; }
    public bool SkipButtonIsEnable { get; private set; }

    /// <summary>The height in the popup.</summary>
    public float Height =>
        (SkipButtonIsEnable ? DailyPuzzleSkipButton.HeightInPopup + Gap : 0) + (AdsButtonIsEnable ? DailyPuzzleAdsButton.HeightInPopup : 0);

    /// <summary>
    /// Static, so the buttons can report without a reference to their holder.
    /// </summary>
    public static void ReportClick(bool isInPopup, DailyPuzzleViewClickType click)
    {
        if (isInPopup)
            SignalBus.Get<OutOfTicketPopUpClickedSignal>().Invoke(new(click));
        else
            SignalBus.Get<DailyPuzzleScreenClickSignal>().Invoke(new(click));
    }

    protected override void OnWake()
    {
        Listen<OnAmountOfTicketChangedSignal>(SetCoolDownButtonsState);
        // The signal comes only with a change, so the first state has to be set by hand.
        SetCoolDownButtonsState(BlueHeartsSystemData.CurrentBlueLifeCount);
    }

    private void SetCoolDownButtonsState(int lifeBalance)
    {
        // Both ways need an empty ticket balance and settings that exist; missing settings count
        // as not offered. The video is also hidden from players who bought the removal of ads.
        AdsButtonIsEnable = lifeBalance <= 0 && !PlayerData.NoAdsPurchased && BlueHeartsSystemData.AdsSettings?.OffersVideo == true;
        SkipButtonIsEnable = lifeBalance < 1 && BlueHeartsSystemData.SkipSettings?.OffersSkip == true;
        _adsButton.SceneObject.Active = AdsButtonIsEnable;
        _skipButton.SceneObject.Active = SkipButtonIsEnable;
    }
}
