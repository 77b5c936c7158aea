/*
 * Shows the head of one tab and keeps its lock, completion and claimable count in step with
 * observable values. InitializeView needs MissionData to be a TabViewData; it sets the look
 * through the idle scenarios and then subscribes, so later changes play the animated ones. Clicks
 * and unlocking are only signalled from here, and the unlock animation is started by a caller.
 * Forget removes the handlers again.
 */
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The head of a tab: what it is called, whether it is open, and how much waits in it.</summary>
public class PromotionTabMissionView : BasePromotionOfferView
{
    protected readonly List<LocalizedText> tabTitleTexts = [], tabNumberTexts = [];
    protected string? tabDayTitleKey, tabHourTitleKey;
    protected LocalizedText? claimableOffersCountText;
    protected ScenarioBase? selected, unselected, idleLocked, idleUnlocked,
        unlocked, idleExclamationMarkOn, idleExclamationMarkOff, exclamationMarkOn,
        exclamationMarkOff, completed, completeOnIdle, completeOffIdle;

    private TabViewData? _tabViewData;
    /// <summary>
    /// The first flag is the mark now shown, to tell a real change from a mere new count. The
    /// second is set by unlocking and used up by the next click.
    /// </summary>
    private bool _isExclamationMarkOn, _displayEntranceAnimationOnNextClick;

    private int TabIndex => _tabViewData?.TabIndex ?? 0;

    public override void InitializeView()
    {
        base.InitializeView();
        Forget();
        _tabViewData = (TabViewData)Data!.MissionData!;
        // Comes before the subscriptions, so the current values are shown by idle scenarios and
        // not taken for changes.
        UpdateView();
        _tabViewData.AllTabOffersConsumed.OnValueChanged += OnCompleted;
        _tabViewData.ClaimableOffersCount.OnValueChanged += OnClaimableChanged;
        Data.IsOfferLocked.OnValueChanged += OnLockedChanged;
    }

    /// <summary>A closed one opens its tab, too.</summary>
    public override void OnPurchaseClicked()
    {
        // Reads the flag before it is cleared, so only the first click after an unlock carries
        // true.
        var clicked = new PromotionTabClickedSignalData(TabIndex, _displayEntranceAnimationOnNextClick);
        _displayEntranceAnimationOnNextClick = false;
        SignalBus.Get<PromotionTabClickedSignal>().Invoke(Data!.PromotionId, clicked);
    }

    public void TryPurchaseTab()
    {
        // An open tab that can't be purchased yet is silently left alone.
        if (Data is { IsOfferLocked.Value: false, PaymentData.CanPurchase: true })
            InvokePurchaseClick();
    }

    public void ExecuteSelected() => selected.ExecuteSafe();
    public void ExecuteUnselected() => unselected.ExecuteSafe();

    public async Task PlayUnlockAnimation()
    {
        await unlocked.ExecuteCommandsSafe();
        // The view may be destroyed during the animation; the click must not be signalled then.
        if (IsDestroyed)
            return;
        _displayEntranceAnimationOnNextClick = true;
        OnPurchaseClicked();
    }

    /// <summary>
    /// Doesn't wait for the scenario. If the tab isn't selected, the entrance flag stays set until
    /// someone clicks it, and a purchase is tried instead.
    /// </summary>
    public void PlayImmediateUnlockAnimation(bool selectTab)
    {
        unlocked.ExecuteSafe();
        _displayEntranceAnimationOnNextClick = true;
        if (selectTab)
            OnPurchaseClicked();
        else
            TryPurchaseTab();
    }

    public void UpdateView()
    {
        if (_tabViewData is not { } tab)
            return;
        foreach (var number in tabNumberTexts)
            number.SetLocalization(number.LocalizedKey, "{0}", tab.TabNumber);
        // A title is set only for the day and hour types, and only if their key isn't empty;
        // otherwise the texts stay as they are.
        if ((tab.TabTitleType switch
        {
            TabTitleType.Day => tabDayTitleKey,
            TabTitleType.Hour => tabHourTitleKey,
            _ => null,
        }) is { Length: > 0 } title)
            foreach (var text in tabTitleTexts)
                text.SetLocalization(title, text.SceneObject.Get<Text>()?.ShownText ?? "");
        (tab.AllTabOffersConsumed.Value ? completeOnIdle : completeOffIdle).ExecuteSafe();
        // Stored so that OnClaimableChanged can compare against the mark shown here.
        _isExclamationMarkOn = tab.ClaimableOffersCount.Value > 0;
        (_isExclamationMarkOn ? idleExclamationMarkOn : idleExclamationMarkOff).ExecuteSafe();
        ShowCount(tab.ClaimableOffersCount.Value);
        (Data!.IsOfferLocked.Value ? idleLocked : idleUnlocked).ExecuteSafe();
    }

    protected override void OnDestroy() => Forget();

    private void Forget()
    {
        // The null field means that nothing is subscribed, so this can run before the first
        // initialization, repeatedly and on destroy.
        if (_tabViewData is not { } tab)
            return;
        tab.AllTabOffersConsumed.OnValueChanged -= OnCompleted;
        tab.ClaimableOffersCount.OnValueChanged -= OnClaimableChanged;
        Data!.IsOfferLocked.OnValueChanged -= OnLockedChanged;
        _tabViewData = null;
    }

    private void ShowCount(int count) => claimableOffersCountText?.SetLocalization(claimableOffersCountText.LocalizedKey, "{0}", count);

    private void OnCompleted(bool isCompleted)
    {
        // Only completion is animated; a change back to false leaves the look as it is.
        if (isCompleted)
            completed.ExecuteSafe();
    }

    private void OnClaimableChanged(int count)
    {
        ShowCount(count);
        // The number is already updated; the mark moves only when the count crosses zero. Going
        // from 3 to 2 stops here, while 2 to 0 plays the scenario that turns it off.
        if (count > 0 == _isExclamationMarkOn)
            return;
        _isExclamationMarkOn = count > 0;
        (_isExclamationMarkOn ? exclamationMarkOn : exclamationMarkOff).ExecuteSafe();
    }

    private void OnLockedChanged(bool isLocked)
    {
        // Only opening is reported. The look doesn't change here but in the unlock methods.
        if (!isLocked)
            SignalBus.Get<PromotionTabUnlockedSignal>().Invoke(Data!.PromotionId, new(TabIndex));
    }
}
