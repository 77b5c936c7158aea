using Core.Event;
using Modules.NelvoPass.Scripts.Logic.Data;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.WeeklyPass.Week;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>The steps of the week and what each brings, the bank that follows them, and the tickets that buyers collect.</summary>
public sealed class NelvoPassMainPopUp : PopUp
{
    public const string ScreenName = "NelvoPassMainPopUp";

    private const float RowHeight = 196, OpeningSeconds = 0.5f;

    private readonly TimerView _timer;
    private readonly BindableProperty<TimeSpan> _timeLeft = new();
    private readonly ProgressBarComponent _cups, _coins;
    private readonly LocalizedText _next;
    private readonly RecyclingList<NelvoPassRowData> _steps;
    private readonly SceneObject[] _tickets;
    private readonly SceneObject _buy, _collect, _bought;
    private NelvoPassScreenArguments _shown = null!;
    private int _reached;

    [Template(ScreenName)]
    public NelvoPassMainPopUp()
    {
        _tickets = [.. Enumerable.Range(0, 4).Select(static _ => Icon("ticket", 84).SceneObject)];
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Weekly Pass", height: 1960, Leave,
                Header(Sky, 310,
                    _timer = Timer(290, TimeFormatterKind.LegacyDurationFormatter).At(0, 34),
                    Icon("trophy", 112).At(-330, -70), CountingBar(560, 72, out _cups, Green).At(0, -70), (_next = Tag("", 100, Orange, 100)).At(330, -70)),
                (_steps = List<NelvoPassRowData>(930, 980, RowHeight, () => new NelvoPassStepRow(Claim, Explain))).Top(325),
                Card(Gold, 930, 150, Icon("chest", 124).Left(20), Label("Bank", LargeInk, 200, align: -1).Left(160), CountingBar(500, 68, out _coins, Orange).Right(36)).Top(1325),
                Card(Cream, 930, 150, Label("A ticket with every pass. Four are a free pass!", Ink, 480, align: -1, lines: 2).Left(36), Row(8, _tickets).Right(30)).Top(1490),
                _buy = Button("Activate", () => Buy("NelvoPassMainPopUpActivateButton"), Green, 640, 176, "crown").Bottom(64).SceneObject,
                _collect = Button("Collect all", Leave, Green, 640, 176).Bottom(64).SceneObject.Off(),
                _bought = Card(Gold, 640, 130, Row(20, Icon("tick", 80), Hugging(Label("The pass is yours", LargeInk, 0), 480)).At(0, 4)).Bottom(84).Off()),
            IconButton("info", static () => UIContainer.Instance?.screenManager?.OpenScreen(NelvoPassInfoPopUp.ScreenName), Blue, 112).Corner(System.Numerics.Vector2.UnitY, 40, 64))
            .With(this);
    }

    [Sample("weeklyPass")]
    public static SceneObject HalfWay() => SampleOpening.Open(new NelvoPassMainPopUp(), SampleWeek.At(cups: 17));

    [Sample("weeklyPassBank")]
    public static SceneObject InTheBank() => SampleOpening.Open(new NelvoPassMainPopUp(), SampleWeek.At(cups: 90, isPurchased: true));

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        if (screenArguments is not NelvoPassScreenArguments shown)
            return;
        _shown = shown;
        _timer.BindTimer(_timeLeft);
        _timeLeft.Value = TimeSpan.FromSeconds(Math.Max(0, shown.Pass.Week.schedule.GetRemainingSeconds(global::Core.TimeProvider.Current.LosAngeles)));
        var seen = shown.Pass.Week.lastShownNelvoPassUserHistory.Copy();
        _reached = seen.CompletedSteps;
        Draw();
        ShowProgress(seen);
        _steps.ScrollTo(Math.Max(0, _reached - 1));
        shown.Pass.MarkShown();
        if (!seen.showed)
            ShowNews(seen).Forget();
    }

    protected override void OnEnable()
    {
        EventManager.OnNelvoPassPurchase += Draw;
        EventManager.OnPremiumPassPurchased += Draw;
    }

    protected override void OnDisable()
    {
        EventManager.OnNelvoPassPurchase -= Draw;
        EventManager.OnPremiumPassPurchased -= Draw;
    }

    private NelvoPassWeeklyUserHistory Week => _shown.Pass.Week;

    private void Draw()
    {
        if (_shown == null)
            return;
        var (pass, premium) = (_shown.Pass, _shown.Pass.Premium);
        _steps.SetItems([.. Week.nelvoPassConfigDataModel.nelvoPassSteps.Select((step, index) => new NelvoPassRowData(
            index, index < _reached, step, Week.nelvoPassUserHistory.nelvoPassStepsUserHistory[index], premium.Steps.ElementAtOrDefault(index), premium.GetStep(index)))]);
        foreach (var (index, ticket) in _tickets.Index())
            ticket.Get<Image>()!.Tint = index < pass.Loyalty.earnedTickets ? Engine.Color.White : Engine.Color.White.Fade(0.25f);
        var isOver = pass.State == NelvoPassState.ResultState;
        (_collect.Active, _buy.Active) = (isOver, !isOver && (!Week.isPurchased || (premium.IsEnabled && !premium.IsPurchased)));
        _bought.Active = !isOver && !_buy.Active;
    }

    private void ShowProgress(NelvoPassUserHistory history)
    {
        var config = Week.nelvoPassConfigDataModel;
        var progress = history.GetNelvoPassStepProgressInfo(config.nelvoPassSteps, config.nelvoPassBank);
        _cups.SetProgress(progress.CollectedCups, 0, Math.Max(progress.NeededCups, 1));
        ShowNext(progress);
        _coins.SetProgress(config.nelvoPassBank.CoinsFor(history.nelvoPassBankUserHistory.totalEarnedCups), 0, Math.Max(1, config.nelvoPassBank.CoinsFor(config.nelvoPassBank.maxClaimableCups)));
    }

    private void ShowNext(NelvoPassStepProgressInfo progress) =>
        _next.SetNonLocalizedText(progress.MainStepProgressType == NelvoPassStepProgressType.GIFTSTEPS ? $"{progress.StepIndex + 1}" : $"+{Week.nelvoPassConfigDataModel.nelvoPassBank.coinByStep}");

    /// <summary>Step by step, what the player has won since he looked last.</summary>
    private async Task ShowNews(NelvoPassUserHistory seen)
    {
        var (now, steps) = (Week.nelvoPassUserHistory, Week.nelvoPassConfigDataModel.nelvoPassSteps);
        await Wait.Seconds(OpeningSeconds, Token);
        for (var i = seen.currentNelvoPassStepIndex; !seen.stepsCompleted && i <= now.currentNelvoPassStepIndex; i++)
        {
            ShowNext(new(NelvoPassStepProgressType.GIFTSTEPS, i, 0, 0));
            await _cups.ShowProgressAsync(seen.nelvoPassStepsUserHistory[i].earnedCups, now.nelvoPassStepsUserHistory[i].earnedCups, 0, steps[i].neededCupPerStep);
            if (!now.nelvoPassStepsUserHistory[i].isStepCompleted)
                break;
            _reached = i + 1;
            Draw();
            _steps.ScrollTo(i, seconds: 0.3f);
        }
        ShowProgress(now);
    }

    private void Claim(NelvoPassRowData step, bool isPremium)
    {
        if (isPremium)
            _shown.Pass.ClaimPremiumReward(step.Index);
        else
            _shown.Pass.ClaimStepReward(step.Index);
        Draw();
    }

    /// <summary>Who presses a lock wants to know how it opens.</summary>
    private void Explain(NelvoPassRowData step, bool isPremium)
    {
        if (isPremium ? !_shown.Pass.Premium.IsPurchased : !step.History.isUnlocked)
            Buy("NelvoPassMainPopUpGift");
    }

    private void Buy(string from) => _shown.Screens?.OpenPurchase(from).Forget();

    /// <summary>When the week is over, this pays all that it owes.</summary>
    private void Leave()
    {
        _shown.Pass.Complete();
        NelvoPassScreens.Close(ScreenName);
        _shown.onCompleteAction?.Invoke();
    }
}
