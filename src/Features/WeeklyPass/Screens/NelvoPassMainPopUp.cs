/*
 * Runs the weekly pass popup from opening to closing. Activate first draws the week as the player
 * last saw it, then plays what has changed since, or leads straight to a prize if there is no
 * news. Draw and ShowProgress rebuild the view from Week and _reached, and claims, purchases and
 * the end of the week go through Draw as well. Leave closes the popup, after paying what is owed
 * if the week is over. Activate must have received its arguments before the button handlers run,
 * since they read _shown.
 */
using Core.Signal;
using Modules.NelvoPass.Scripts.Logic;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NelvoPass.Scripts.Logic.Data.DataModels;
using Nelvora.Core.Ticking;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>
/// The steps of the week and what each brings, the bank that follows them, and the tickets that buyers collect.
/// Only used if <c>NelvoPassConfigData.enabled</c> is true.
/// </summary>
public sealed partial class NelvoPassMainPopUp : WeeklyPassPopUp
{
    public const string ScreenName = "NelvoPassMainPopUp";

    internal const string PageName = "Leaderboard";

    /// <summary>
    /// CollectSeconds is used both after a single claim and for the collection at the end of the
    /// week, so a change affects both.
    /// </summary>
    private const float OpeningSeconds = 0.5f, BankSeconds = 1, CollectSeconds = 1;

    /// <summary>
    /// Null until Activate gets the right arguments, in spite of its type. Code that can run
    /// earlier, such as Follow and the purchase handlers, checks for that.
    /// </summary>
    private WeeklyPassScreenArguments _shown = null!;
    /// <summary>
    /// How many steps are drawn as completed, which is also the index of the step under way. With
    /// 3, rows 0 to 2 are done, row 3 is current and the rows from 4 on are still ahead. It lags
    /// behind Week while the news is playing.
    /// </summary>
    private int _reached;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        if (screenArguments is not WeeklyPassScreenArguments shown)
            return;
        _shown = shown;
        _arrives.ExecuteSafe();
        _cups.MoveAlwaysFor(Durations.mainStepDuration);
        ShowTimeLeft();
        // A copy, because ShowNews still compares against this state after
        // ShowedNelvoPassUserHistory has been called on the pass.
        var seen = shown.Pass.Week.lastShownNelvoPassUserHistory.Copy();
        // Must be set before Draw, which marks the rows by it.
        _reached = seen.CompletedSteps;
        Draw();
        _chest.Show(IsPremium, seen.stepsCompleted);
        ShowProgress(seen);
        // The list also shows the last completed steps.
        _steps.BeginAt(Math.Max(0, _reached - 3));
        shown.Pass.ShowedNelvoPassUserHistory();
        PassSeen.Opened(Page);
        // Both branches end at the prize, since ShowNewsFirst also calls LeadToPrize when the news
        // is over.
        if (seen.showed)
            LeadToPrize();
        else
            ShowNewsFirst(seen).Forget();
    }

    protected override string Page => PageName;

    /// <summary>
    /// Paired with OnDestroy, as the event would otherwise keep calling a destroyed popup. The
    /// subscription doesn't wait for Activate, so Follow can run while _shown is still null.
    /// </summary>
    protected override void OnWake() => UpdateRunner.SecondsUpdate += Follow;
    protected override void OnDestroy() => UpdateRunner.SecondsUpdate -= Follow;

    private NelvoPassWeeklyUserHistory Week => _shown.Pass.Week;
    private NelvoPassAnimationDurations Durations => _shown.Pass.GetAnimationDurations();
    private bool IsPremium => _shown.Pass.Premium is { IsPremiumPassEnable: true, IsPremiumPassPurchased: true };

    private bool IsOver => _shown.Pass.State == NelvoPassState.ResultState;

    private void Follow()
    {
        if (_shown == null)
            return;
        ShowTimeLeft();
        // Draw switches _collect on when the week is over, so this condition holds for one tick
        // and the popup isn't redrawn each second afterwards.
        if (IsOver && !_collect.Active)
            Draw();
    }

    /// <summary>
    /// Held at zero, so the timer doesn't count below it once the week has ended.
    /// </summary>
    private void ShowTimeLeft() => _timer.UpdateTimerText((float)Math.Max(0, Week.schedule.GetRemainingSeconds(_shown.Pass.Now)));

    /// <summary>
    /// Takes claims and purchases from the current week but the completed steps from _reached. That
    /// lets ShowNews redraw after each step without giving away the later ones.
    /// </summary>
    private void Draw()
    {
        var (pass, premium) = (_shown.Pass, _shown.Pass.Premium);
        // The user history needs an entry for each configured step, since it is read by index.
        // Premium steps may be fewer: a row beyond their end gets null and has no premium reward.
        _steps.SetItems([.. Week.nelvoPassConfigDataModel.nelvoPassSteps.Select((step, index) => new WeeklyPassRowData(
            index, index < _reached, index > _reached, step.isFree || premium.IsSoldAlone,
            step, Week.nelvoPassUserHistory.nelvoPassStepsUserHistory[index],
            premium.IsPremiumPassEnable ? premium.Steps.ElementAtOrDefault(index) : null, premium.GetPremiumPassUserHistoryForStep(index)))]);
        ShowHeads(_steps.Items.Any(static row => row.Premium != null));
        ShowTickets(pass.Loyalty.earnedTickets, pass.Loyalty.neededTicketsToGetFreePremium, pass.IsAvailableToUseForFreePremium());
        var title = IsPremium ? "PREMIUM_PASS_NAME" : "NELVO_PASS_NAME";
        _title.SetLocalization(title, title);
        _boughtName.SetLocalization(title, title);
        _premiumGround.Active = IsPremium;
        _collect.Active = IsOver;
        // One of the three shows at a time: _collect when the week is over, _buy while something
        // is left to sell, otherwise _bought. A bought pass with premium on but not bought keeps
        // _buy, with the label "Upgrade".
        _buy.Active = !IsOver && (!Week.isPurchased || (premium.IsPremiumPassEnable && !premium.IsPremiumPassPurchased));
        _bought.Active = !IsOver && !_buy.Active;
        var (key, words) = Week.isPurchased ? ("UPGRADE", "Upgrade") : ("Activate", "Activate");
        // The button may just have been hidden above, so its text is also looked for among
        // inactive objects.
        _buy.GetInChildren<LocalizedText>(includeInactive: true)!.SetLocalization(key, words);
    }

    /// <summary>
    /// Works from the history it is given, not from Week, so that Activate can show the earlier
    /// state and ShowNews the current one.
    /// </summary>
    private void ShowProgress(NelvoPassUserHistory history)
    {
        var config = Week.nelvoPassConfigDataModel;
        var progress = history.GetNelvoPassStepProgressInfo(config.nelvoPassSteps, config.nelvoPassBank);
        // A bank that is fully collected shows a full bar. The upper end is at least 1, so a step
        // that needs 0 cups doesn't give the bar an empty range.
        _cups.SetProgress(
            history.nelvoPassBankUserHistory.collectedAll ? progress.NeededCups : progress.CollectedCups, 0, Math.Max(progress.NeededCups, 1));
        ShowNext(progress);
        ShowBank(history.stepsCompleted, history.nelvoPassBankUserHistory.totalEarnedCups);
    }

    private void ShowBank(bool isOpen, int cups)
    {
        var bank = Week.nelvoPassConfigDataModel.nelvoPassBank;
        _savings.Active = isOpen;
        _closedBank.Active = !isOpen;
        // Shows the coins for these cups against the coins for the most cups that can be claimed.
        _saved.SetNonLocalizedText($"{bank.GetNelvoBankCoinAmount(cups)}/{bank.GetNelvoBankCoinAmount(bank.maxClaimableCups)}");
    }

    /// <summary>Shows what a full bar brings: a step with its number, or coins for the bank.</summary>
    private void ShowNext(NelvoPassStepProgressInfo progress)
    {
        _coin.Active = progress.MainStepProgressType == NelvoPassStepProgressType.NELVOPASSBANK;
        _next.Whole.Active = !_coin.Active;
        _next.SetNonLocalizedText($"{progress.StepIndex}");
    }

    /// <summary>Shows the news while nothing can be pressed. It first waits until the popup is open, since opening enables the buttons.</summary>
    private async Task ShowNewsFirst(NelvoPassUserHistory seen)
    {
        await Wait.Seconds(OpeningSeconds, Token);
        canvasGroup.Interactable = false;
        // The finally block gives the buttons back even if the news fails or is cancelled. In that
        // case the prize isn't led to.
        try
        {
            await ShowNews(seen);
        }
        finally
        {
            canvasGroup.Interactable = true;
        }
        LeadToPrize();
    }

    /// <summary>Shows step by step what the player has won since the last visit.</summary>
    private async Task ShowNews(NelvoPassUserHistory seen)
    {
        var (now, steps) = (Week.nelvoPassUserHistory, Week.nelvoPassConfigDataModel.nelvoPassSteps);
        // Starts at the step that was under way at the last visit. If that was 2 and the player is
        // now at 4, steps 2, 3 and 4 are played. Nothing runs if all steps were already completed
        // then.
        for (var i = seen.currentNelvoPassStepIndex; !seen.stepsCompleted && i <= now.currentNelvoPassStepIndex; i++)
        {
            ShowNext(new(NelvoPassStepProgressType.GIFTSTEPS, i, 0, 0));
            await _cups.ShowProgressAsync(
                seen.nelvoPassStepsUserHistory[i].earnedCups, now.nelvoPassStepsUserHistory[i].earnedCups, 0, steps[i].neededCupPerStep);
            // This step has only gained cups, so the bar has moved and nothing is left to
            // complete.
            if (!now.nelvoPassStepsUserHistory[i].isStepCompleted)
                break;
            // The separator leaves the old row before _reached moves on, and appears at the next
            // row after Draw has given the rows their new data. A row that the list doesn't have
            // at hand is skipped.
            RowAt(i)?.PlaySeparatorAnimation(from: 1, to: 0, Durations.separatorDuration);
            await Wait.Seconds(Durations.separatorDuration, Token);
            _reached = i + 1;
            Draw();
            _steps.ScrollTo(i, seconds: Durations.scrollMoveDuration);
            RowAt(i)?.PlayStepCompletedAnimation(Durations.stepProgressDuration);
            RowAt(_reached)?.PlaySeparatorAnimation(from: 0, to: 1, Durations.separatorDuration);
        }
        if (now.stepsCompleted && !seen.stepsCompleted)
            OnBankUnlocked();
        // Also runs when the bank was already open at the last visit, to show the cups earned
        // since.
        if (now.stepsCompleted)
            await FillBank(
                seen.nelvoPassBankUserHistory.totalEarnedCups,
                now.nelvoPassBankUserHistory.totalEarnedCups,
                Week.nelvoPassConfigDataModel.nelvoPassBank.neededCupPerStep);
        // Sets the bar, the next step and the bank to the exact current state, whichever
        // animations ran before.
        ShowProgress(now);
    }

    private void OnBankUnlocked()
    {
        _chest.PlayChestOpenAnimation();
        // Begins at zero cups, and FillBank or the last ShowProgress then brings the real amount.
        ShowBank(isOpen: true, cups: 0);
    }

    /// <summary>Fills the bank. If it gets coins several times, only the last time is animated.</summary>
    private async Task FillBank(int from, int to, int needed)
    {
        // Also guards the divisions below against a need of zero.
        if (from == to || needed <= 0)
            return;
        ShowNext(new(NelvoPassStepProgressType.NELVOPASSBANK, 0, 0, 0));
        // Whole divisions count the full bars. With 10 needed, going from 7 to 13 plays 7 to 10
        // and then 0 to 3. Going from 7 to 23 fills the bar twice, so one run from 0 to 10 stands
        // for both, followed by 0 to 3.
        if (from / needed < to / needed)
        {
            await _cups.ShowProgressAsync(to / needed - from / needed == 1 ? from % needed : 0, needed, 0, needed);
            from = to / needed * needed;
            ShowBank(isOpen: true, from);
            await Wait.Seconds(BankSeconds, Token);
        }
        // Skipped when the cups end exactly on a full bar, as at 20 with 10 needed, because from
        // has then caught up with to.
        if (from != to)
            await _cups.ShowProgressAsync(from % needed, to % needed, 0, needed);
    }

    /// <summary>
    /// Null if the list has no such row for the index, which is why callers use a null check on
    /// each animation.
    /// </summary>
    private NelvoPassStepRow? RowAt(int index) => _steps.RowAt(index) as NelvoPassStepRow;

    private void Claim(WeeklyPassRowData step, bool isPremium)
    {
        if (isPremium)
            _shown.Pass.ClaimPremiumReward(step.Index);
        else
            _shown.Pass.ClaimStepReward(step.Index);
        // Redraws before the animation, so that it plays on a row that already knows about the
        // claim.
        Draw();
        RowAt(step.Index)?.PlayCollectAnimation(isPremium);
        LeadOn().Forget();
    }

    private void LeadToPrize() => _steps.LeadToPrize(static step => step.HasPrize);

    /// <summary>The player first sees the prize leave.</summary>
    private async Task LeadOn()
    {
        await Wait.Seconds(CollectSeconds, Token);
        LeadToPrize();
    }

    protected override void OnPurchase() => ShowPurchase(isPremium: false);

    protected override void OnPremiumPurchase()
    {
        // The chest changes even if the popup is closed, while ShowPurchase stops in that case.
        if (_shown != null)
            _chest.Show(isPremium: true, Week.nelvoPassUserHistory.stepsCompleted);
        ShowPurchase(isPremium: true);
    }

    /// <summary>A closed popup doesn't celebrate a purchase.</summary>
    private void ShowPurchase(bool isPremium)
    {
        if (_shown == null || !canvas.Enabled)
            return;
        Draw();
        ShowProgress(Week.nelvoPassUserHistory);
        PlayUnlockAnimations(isPremium);
        _celebrates.ExecuteSafe();
        if (!isPremium)
            PlayEarnedTicketAnimations(_shown.Pass.Loyalty.earnedTickets);
    }

    private void PlayUnlockAnimations(bool isPremium)
    {
        for (var i = 0; i < _steps.Items.Count; i++)
            RowAt(i)?.PlayUnlockAnimation(isPremium);
    }

    /// <summary>
    /// Shows how a new ticket lands in its place. If none was earned, the tickets have just paid for a pass, and their places become empty.
    /// </summary>
    private void PlayEarnedTicketAnimations(int earned)
    {
        // The remainder keeps the index within the four places: ticket 3 lands in place 2, ticket
        // 5 in place 0. A new ticket shrinks from 2.2 to its normal size, while emptied places
        // grow from nothing.
        foreach (var ticket in earned > 0 ? [_tickets[(earned - 1) % TicketPlaces]] : _tickets)
            PartMotion.Of(ticket).Scale(1, 0.6f).From(new(earned > 0 ? 2.2f : 0));
    }

    private void OnBank() => Bubble.Say(
        _bank,
        !Week.nelvoPassUserHistory.stepsCompleted
            ? "NELVO_PASS_HERO_CHEST_TEXT1" : Week.isPurchased ? "NELVO_PASS_HERO_CHEST_TEXT2" : "NELVO_PASS_HERO_CHEST_TEXT3");

    private void OnTickets()
    {
        // Counts each press, whether or not a free pass is ready.
        NelvoPassStatSender.SendFreePassButtonClicked();
        if (_shown.Pass.IsAvailableToUseForFreePremium())
            Buy(NelvoPassPurchasePopUpOpenReason.NelvoPassMainPopUpFreeTicket);
        else
            Bubble.Say(_loyalty, "NELVO_PASS_FREE_PASS_TEXT1");
    }

    private void OnBought() => Bubble.Say(_bought, "NELVO_PASS_TICKET_TEXT");

    private void OnActivate()
    {
        PassSeen.Pressed(Page, "activate");
        Buy(
            Week.isPurchased
                ? NelvoPassPurchasePopUpOpenReason.NelvoPassMainPopUpUpgradeButton
                : NelvoPassPurchasePopUpOpenReason.NelvoPassMainPopUpActivateButton);
    }

    /// <summary>Opens the offer that unlocks the tapped reward.</summary>
    private void BuyFor(WeeklyPassRowData step, bool isPremium) => Buy(NelvoPassPurchasePopUpOpenReason.NelvoPassMainPopUpGift, isPremium);

    /// <summary>
    /// Without isPremium the choice of offer is left to the screens; only a tapped reward names its
    /// column. Nothing opens if there are no screens, as in arguments without them.
    /// </summary>
    private void Buy(NelvoPassPurchasePopUpOpenReason reason, bool? isPremium = null) =>
        _shown.Screens?.OpenNelvoPassPurchasePopUp(reason, isPremium).Forget();

    private void OnInfoButtonDown()
    {
        PassSeen.Pressed(Page, "info");
        UIContainer.Instance?.screenManager?.OpenScreen(NelvoPassInfoPopUp.ScreenName);
    }

    private void OnCloseButtonDown()
    {
        PassSeen.Pressed(Page, "close");
        Leave();
    }

    /// <summary>When the week is over, this pays all that it owes, and lets the player see it.</summary>
    private void Leave() => CollectAllGiftsAndCloseScreen().Forget();

    private async Task CollectAllGiftsAndCloseScreen()
    {
        // Not switched on again, so a second press can't start another collection while this one
        // waits.
        canvasGroup.Interactable = false;
        try
        {
            if (IsOver)
                await CollectAllGifts();
        }
        finally
        {
            // Stands in the finally block, so the popup closes and the callback runs even if the
            // collection fails or is cancelled.
            WeeklyPassScreens.Close(ScreenName);
            SignalBus.Get<OnNelvoPassCompleteSignal>().Invoke();
            _shown.onCompleteAction?.Invoke();
        }
    }

    private async Task CollectAllGifts()
    {
        _shown.Pass.Premium.CompleteAllStep();
        // Read before Complete is called, because the animations and the wait depend on what was
        // still unclaimed at that point.
        var (steps, premium, isOwed) =
            (Week.nelvoPassUserHistory.GetAllUnClaimedStepIndexes(), _shown.Pass.Premium.GetClaimableSteps(), _shown.Pass.GetOwedRewards().Count > 0);
        _shown.Pass.Complete();
        PassSeen.Pressed(Page, "collect");
        steps.ForEach(index => RowAt(index)?.PlayCollectAnimation(isPremium: false));
        premium.ForEach(index => RowAt(index)?.PlayCollectAnimation(isPremium: true));
        // The wait lets the collect animations be seen. With nothing owed the popup closes at
        // once.
        if (isOwed)
            await Wait.Seconds(CollectSeconds, Token);
    }
}
