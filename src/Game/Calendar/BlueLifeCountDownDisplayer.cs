/*
 * Shows the tickets in one of two forms: a full counter alone, or the amount at the left with the
 * remaining time at the right. ShowAmount runs on the signal for a changed amount and chooses the
 * form; ShowTime runs every second and after a watched advertisement. Both read
 * BlueHeartsSystemData afresh, so the view keeps no number of its own.
 */
using Data.DataBaseNS;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Calendar;

/// <summary>How many tickets the player has, and when the next one comes.</summary>
public sealed class BlueLifeCountDownDisplayer : GameView
{
    private readonly LocalizedText amountOfTicketText, fullText, displayText;
    private readonly SecondsToWatchFormatHandler _watch;
    private readonly ScenarioBase _timeUpdateParticles;

    public BlueLifeCountDownDisplayer(float width)
    {
        const float picture = 68, counted = 84;
        fullText = Counter("ticket", "", width, size: 116);
        amountOfTicketText = Label("", Number.At(42), counted, align: -1);
        // Takes the width that the picture, the amount and a margin leave over: 270 - 68 - 84 - 22
        // = 96.
        displayText = Label("", Number.At(42), width - picture - counted - 22, align: 1);
        Whole = fullText.Whole.With(this);
        Whole.Add(amountOfTicketText.Left(picture));
        Whole.Add(displayText.Right(20));
        // The handler gets the text component of displayText, so ShowTime changes that label
        // through _watch.
        _watch = new SecondsToWatchFormatHandler(displayText.SceneObject.Get<Text>()!);
        _timeUpdateParticles = [Pulse(displayText, 1.35f)];
    }

    public override SceneObject Whole { get; }

    [Sample("tickets")]
    public static SceneObject InALobby() => Screen(DaySky(), new BlueLifeCountDownDisplayer(270).Whole.Top(60));

    protected override void OnWake()
    {
        // The number in the signal is ignored, since ShowAmount needs the maximum as well and
        // reads both from the data.
        Listen<OnAmountOfTicketChangedSignal>((int _) => ShowAmount());
        Listen<DailyPuzzleAdWatchedSignal>(OnAdWatched);
        UpdateRunner.SecondsUpdate += ShowTime;
        // The event belongs to UpdateRunner and would go on calling this view, and keep it alive,
        // if it weren't removed.
        AtEnd(() => UpdateRunner.SecondsUpdate -= ShowTime);
        // Fills the label at once; otherwise it would stay empty until the next second.
        ShowTime();
        ShowAmount();
    }

    private void ShowAmount()
    {
        var (isFull, amount) =
            (BlueHeartsSystemData.IsBlueLivesFull, $"{BlueHeartsSystemData.CurrentBlueLifeCount}/{BlueHeartsSystemData.MaxBlueLifeCount}");
        // Beside the time there is room for it only at the left.
        fullText.SceneObject.Active = isFull;
        // Exactly one form is visible, but both texts are set below, so neither shows an old
        // amount when the form changes.
        amountOfTicketText.SceneObject.Active = !isFull;
        displayText.SceneObject.Active = !isFull;
        fullText.SetNonLocalizedText(amount);
        amountOfTicketText.SetNonLocalizedText(amount);
    }

    private void ShowTime()
    {
        // With full tickets there is nothing to wait for, and the label is hidden by ShowAmount.
        if (!BlueHeartsSystemData.IsBlueLivesFull)
            _watch.Update(BlueHeartsSystemData.GetTimeLeftForClaimBlueLife(), WatchFormatType.Tickets);
    }

    private void OnAdWatched()
    {
        ShowTime();
        _timeUpdateParticles.ExecuteSafe();
    }
}
