/*
 * Offers a rewarded video and, once it is earned, shortens the wait and uses up one of the day's
 * videos. It has two layouts, one for the popup and one beside the calendar, chosen in the
 * constructor by the reason. UpdateAdsStateSafe is the centre: it runs on wake, every second and
 * when the number of videos changes, resets or caps that number, derives CurrentState and redraws.
 * ShowAds then acts on CurrentState. The number itself lives in DailyPuzzleAdsData and is shared
 * by all buttons.
 */
using Data.DataBaseNS;
using Nelvora.Core.Ticking;
using Nelvora.Game.Ads;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Moving;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS.DailyPuzzleV2;

/// <summary>Shows a video that shortens the wait for the next ticket. The number of videos in a day is limited.</summary>
public sealed class DailyPuzzleAdsButton : GameView
{
    /// <summary>The height of the button with its amount.</summary>
    public const float HeightInPopup = 230;

    private const string AllSeen = "You've maxed out your ad-watching limit.";
    private const string _rewardedPlaceString = "OutOfTickets";

    private readonly LocalizedText _cooldownText, _adsAmountText;
    private readonly SceneObject _button, _picture, _waiting;
    private readonly ReasonState _reasonState;
    private IAdsManager _ads = null!;
    private IOfflineService _offline = null!;
    private ITimeProvider _time = null!;
    /// <summary>
    /// Set by the signal that the popup sends when it opens; ShowTooltip reads it.
    /// </summary>
    private bool _failThroughLevel;

    public DailyPuzzleAdsButton(ReasonState reason)
    {
        // Must be set before the test below, because IsInPopup reads it.
        _reasonState = reason;
        if (IsInPopup)
        {
            _adsAmountText = Label("", SmallInk, 600);
            Group(
                820, HeightInPopup,
                _button = VideoButton(ShowAds, out _cooldownText, out _picture, out _waiting, 700, 170).Bottom(50).SceneObject,
                _adsAmountText.Bottom(0))
                .With(this);
        }
        else
        {
            _cooldownText = SideButtonLabel("", Violet);
            _adsAmountText = Tag("", 110, Pink, 60);
            _button = SideButton("video", _cooldownText, ShowAds, Violet).SceneObject;
            // An empty group stands in for the picture, so ShowState can switch _picture in both
            // layouts without a null check.
            _picture = Group(0, 0);
            _waiting = Icon("wheel", 70).SceneObject.Off();
            _waiting.Add(new LoadingCircle(_waiting.Transform) { PlaysAtOnce = true });
            Group(176, 240, _button.Bottom(0), _adsAmountText.Bottom(156, 30), _waiting.Bottom(84, 44)).With(this);
        }
        _button.Name = "video";
    }

    public enum WatchAdState { Available, NonAvailable, Loading }

    /// <summary>The place of the button.</summary>
    public enum ReasonState { ThroughButton, OutOfTicketScreen }

    /// <summary>
    /// As fresh as the last UpdateAdsStateSafe, so at most about a second old while the updates
    /// run.
    /// </summary>
    public WatchAdState CurrentState { get; private set; }

    private bool IsInPopup => _reasonState == ReasonState.OutOfTicketScreen;
    private static DailyPuzzleAdsData Data => DailyPuzzleAdsData.Instance;
    /// <summary>
    /// Without configured settings the defaults apply, so the code below needs no null checks.
    /// </summary>
    private static AdsSettingsDataModel Settings => BlueHeartsSystemData.AdsSettings ?? new();

    [Inject]
    public void Construct(IAdsManager ads, IOfflineService offline, ITimeProvider time) =>
        (_ads, _offline, _time) = (ads, offline, time);

    protected override void OnWake()
    {
        Listen<OnAmountAvailableAdsChangedSignal>((int _) => UpdateAdsStateSafe());
        Listen<DailyPuzzleFailThroughOutOfTicketsSignal>((bool isAfterLostLevel) => { _failThroughLevel = isAfterLostLevel; });
        // The check each second notices a reset time that has passed and a video that has finished
        // loading. The handler is removed at the end, or the updater would keep calling a button
        // that is gone.
        UpdateRunner.SecondsUpdate += UpdateAdsStateSafe;
        AtEnd(() => UpdateRunner.SecondsUpdate -= UpdateAdsStateSafe);
        UpdateAdsStateSafe();
    }

    public void ShowAds()
    {
        // Being offline is tested first, so it gives the warning even when no videos are left.
        // While a video loads, a press does nothing but is still reported below.
        if (_offline.IsOffline)
            SignalBus.Get<WarningSignal>().Invoke(new WarnMessage("NO_INTERNET_WARNING"));
        else if (CurrentState == WatchAdState.NonAvailable)
            ShowTooltip();
        else if (CurrentState == WatchAdState.Available)
            LaunchAd().Forget();
        DailyPuzzleAdsHolder.ReportClick(IsInPopup, DailyPuzzleViewClickType.Reduce_cooldown);
    }

    /// <summary>Once a day, all videos are available again.</summary>
    public void UpdateAdsStateSafe()
    {
        // The reset is adsResetTime minutes after the next midnight of the server's date. With
        // 120, any time today gives 02:00 tomorrow.
        var next = _time.ServerTimeDate.Date.AddDays(1).AddMinutes(Settings.adsResetTime).Ticks;
        // A time later than the next reset comes from a clock that was ahead.
        if (_time.ServerTimeDate.Ticks >= Data.model.resetTime || Data.model.resetTime > next)
            ResetAdsState(next);
        // Applies a cap that was lowered during the day: with 5 videos left and a new cap of 3, 3
        // remain. A raised cap waits for the next reset.
        if (Settings.adsCapping < Data.model.amountOfAvailableAds)
            Data.UpdateAmountOfAvailableAds(Settings.adsCapping);
        // Having no videos left goes before loading, so a used-up day never shows the waiting
        // wheel.
        CurrentState = Data.model.amountOfAvailableAds < 1
            ? WatchAdState.NonAvailable : _ads.IsRewardedAdLoaded ? WatchAdState.Available : WatchAdState.Loading;
        ShowState();
    }

    private static void ResetAdsState(long next)
    {
        // The time must be stored before the number changes: that change sends a signal which
        // leads back to UpdateAdsStateSafe, and with the old time it would reset again.
        Data.model.resetTime = next;
        Data.UpdateAmountOfAvailableAds(Settings.adsCapping);
        SignalBus.Get<CloseTooltipSignal>().Invoke();
    }

    private void ShowState()
    {
        Placing.RectOf(_button).IsGrey = CurrentState == WatchAdState.NonAvailable;
        _picture.Active = CurrentState != WatchAdState.Loading;
        _waiting.Active = CurrentState == WatchAdState.Loading;
        // Minutes are rounded up to whole hours: 15 and 60 both give 1, 90 gives 2.
        var (ads, hours) = (Data.model.amountOfAvailableAds, (Settings.adsCoolDownReduction + 59) / 60);
        if (IsInPopup)
        {
            _cooldownText.SetNonLocalizedText(
                $" -{hours} {LocalizationUtil.GetTranslationOrDefault("daily_puzzle_reduce_button_text_popup", "Hours")}");
            _adsAmountText.SetNonLocalizedText(
                $"{ads}/{Settings.adsCapping} {LocalizationUtil.GetTranslationOrDefault("daily_puzzle_max_ads", "Available")}");
        }
        else
        {
            _cooldownText.SetNonLocalizedText($"-{hours}{LocalizationUtil.GetTranslationOrDefault("daily_puzzle_reduce_button_text", "h")}");
            _adsAmountText.SetNonLocalizedText($"{Math.Clamp(ads, 0, Settings.adsCapping)}/{Settings.adsCapping}");
        }
    }

    private void ShowTooltip()
    {
        // After a lost level the popup stays without the tooltip; beside the calendar it is always
        // shown.
        if (_failThroughLevel && IsInPopup)
            return;
        var data = new GenericTextTooltipData(Placing.RectOf(_button), AllSeen, AllSeen, IsInPopup ? 0.38f : 0.03f);
        SignalBus.Get<ShowTooltipSignal>().Invoke(new(new ResourceAsset(GenericTextTooltip.Address), data, Token: Token));
    }

    private async Task LaunchAd()
    {
        // A video that ends without being earned changes neither the wait nor the number.
        if ((await _ads.ShowRewardedVideo(_rewardedPlaceString)).IsEarned)
            ReduceCooldownFromAdResult();
    }

    private static void ReduceCooldownFromAdResult()
    {
        // The shorter wait and the used video are saved together. The signal comes after that, so
        // listeners such as the popup's timer read the new wait.
        BaseData.SaveTogether(ReduceCoolDown);
        SignalBus.Get<DailyPuzzleAdWatchedSignal>().Invoke();
    }

    private static void ReduceCoolDown()
    {
        // Uses the exact setting and not the rounded hours from the label.
        BlueHeartsSystemData.ReduceTimeToRefill(Settings.adsCoolDownReduction);
        Data.UpdateAmountOfAvailableAds(Data.model.amountOfAvailableAds - 1);
    }
}
