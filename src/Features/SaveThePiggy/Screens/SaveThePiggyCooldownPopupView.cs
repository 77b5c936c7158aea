/*
 * Shows the remaining cooldown and offers to end it early with coins or a video. The constructor
 * builds the layout, Inject ties the clock to the cooldown controller, and Initialize fills in the
 * price and subscribes to the outcome signals. The paying itself is left to the callbacks in the
 * popup data; this class only guards them against clicks during a video request and reports each
 * click through a signal. The popup closes itself when the cooldown ends.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Ads;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>The piggy rests; coins or a video wake it at once.</summary>
public sealed class SaveThePiggyCooldownPopupView : PopupViewBase, IPopupDataInitializable<SaveThePiggyCooldownPopupData>
{
    private const string PageName = "skip_cooldown_popup";

    private readonly LocalizedText _coinText = ButtonLabel(Green, 560, 160);
    private readonly CoinVisualizer _coinVisualizer;
    private readonly TimerView _timer;
    private readonly SceneObject _video, _picture, _waiting;
    private SaveThePiggyCooldownPopupData? _data;
    private ISaveThePiggyCooldownController _cooldownController = null!;
    /// <summary>
    /// True from a click on the video button until ShowLoading(false); meanwhile the video, coin
    /// and store clicks are ignored, but the close button still works.
    /// </summary>
    private bool _isLoading;

    [Template(SaveThePiggyCooldownController.PopupAddress)]
    public SaveThePiggyCooldownPopupView()
    {
        SceneObject panel, piggy = Group(280, 272, Icon("piglet", 280).At(0, 0), Icon("pigletAsleep", 280).At(0, 0));
        piggy.Add(new Breathing(phase: 0.3f, hops: false));
        _coinVisualizer = new(300, OnCoinsClicked);
        Screen(
            Shade(),
            panel = Popup("Piggy needs a rest", 1240, OnCloseButtonClicked,
                NightCamp(OnPath(piggy)),
                WaitingFor("PIGGY_RESTED_IN", TimeFormatterKind.CooldownFormatter, out _timer).Top(520),
                Button(_coinText, OnSkipCoinsClicked, width: 560, height: 160).Bottom(260),
                _video = VideoButton(OnAdClicked, out var words, out _picture, out _waiting, 560).Bottom(76),
                _coinVisualizer.Whole.AboveRibbon()).At(0, 0))
            .With(this);
        words.SetLocalization("PIGGY_SKIP_VIDEO", "Watch");
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0, 0.15f)];
    }

    [Inject]
    public void Inject(ISaveThePiggyCooldownController cooldownController)
    {
        _cooldownController = cooldownController;
        // The default source for the clock. Initialize binds another one only if the popup data
        // brings its own remaining time.
        _timer.BindTimer(cooldownController.CooldownRemaining);
    }

    /// <summary>
    /// Sample data with its own remaining time of 12 minutes, so the clock has something to show
    /// that does not come from the controller. The callbacks are null, which the click handlers
    /// allow for.
    /// </summary>
    [Sample("piggyRests")]
    public static SaveThePiggyCooldownPopupData Resting() =>
        new(50, OnAdClicked: null, OnSkipCoinsClicked: null) { CooldownRemaining = new() { Value = TimeSpan.FromMinutes(12) } };

    public void Initialize(SaveThePiggyCooldownPopupData data)
    {
        _data = data;
        _coinText.SetLocalization("PIGGY_WAKE", "Wake up <sprite=0> {0}", data.CoinsAmount);
        _coinVisualizer.Activate();
        if (data.CooldownRemaining is { } remaining)
            _timer.BindTimer(remaining);
        // Clears a loading state that an earlier showing may have left, so that the buttons
        // respond again.
        ShowLoading(false);
        // The flag in the signal is ignored: whatever the result, the request is over and the
        // buttons are released. A successful skip closes the popup through the cooldown-ended
        // signal below.
        Listen<SaveThePiggySkipCooldownUsingAdSignal>((bool _) => ShowLoading(false));
        Listen<SaveThePiggyNoVideoSignal>(ShowReason);
        Listen<SaveThePiggyCooldownEndedSignal>(Close);
    }

    private void OnAdClicked()
    {
        if (_isLoading)
            return;
        // Set before the callback runs. If the callback raised the ad signal at once, setting it
        // afterwards would undo the release and leave the buttons blocked.
        ShowLoading(true);
        _data?.OnAdClicked?.Invoke();
        ReportClick("watch_ad");
    }

    private void OnSkipCoinsClicked()
    {
        // Keeps coins from being spent while a video that serves the same purpose is still being
        // requested.
        if (_isLoading)
            return;
        _data?.OnSkipCoinsClicked?.Invoke();
        ReportClick("skip_by_coins");
    }

    private void OnCoinsClicked()
    {
        if (!_isLoading)
            _cooldownController.OpenStore();
    }

    private void OnCloseButtonClicked()
    {
        ReportClick("x_clicked");
        Close();
    }

    private void ShowReason(RewardedAdsError error) => RewardedAdsViewBase.TryShowReason(error, Placing.RectOf(_video));
    /// <summary>
    /// Sets the flag and both pictures together, so that exactly one of the waiting sign and the
    /// video picture is active and it matches whether clicks are accepted.
    /// </summary>
    private void ShowLoading(bool isLoading)
    {
        _isLoading = isLoading;
        _waiting.Active = isLoading;
        _picture.Active = !isLoading;
    }
    /// <summary>
    /// The page name goes with the button name, because the analytics controller listens to one
    /// click signal for several pages.
    /// </summary>
    private static void ReportClick(string button) => SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke(button, PageName);
}
