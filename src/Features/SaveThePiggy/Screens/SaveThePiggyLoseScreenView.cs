/*
 * Asks the player for another try after a lost level, once the scene has been in view for a
 * moment. Initialize keeps the data, lets ShowLayout choose buttons, clock and islet from the skip
 * scenario, then adds the piggy's pictures and the words for the reason. Each button goes through
 * Choose, which reports the click and then runs the action from the data, or Close for the cross.
 * Opening and closing are signalled under the same page name.
 */
using Data.DataBaseNS;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Ads;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>The piggy was unlucky. It comes when that has been seen, and asks for another try.</summary>
public sealed class SaveThePiggyLoseScreenView : PopupViewBase, IPopupDataInitializable<SaveThePiggyLoseScreenPopupData>
{
    public const string Address = "STP_FailScreen";
    private const string PAGE_NAME = "level_failed", Source = "in_level";
    private const float AnticsSeconds = 2.1f, LowHeader = 500, HighHeader = 670;

    private readonly LocalizedText _title = PopupTitle(), _words, _coinText = ButtonLabel(Green, 560, 160), _coins = Counter("coin", "", 300);
    private readonly SceneObject _coinSkip, _adSkip, _tryAgain, _clock, _low, _high, _piggy = Group(330, 320);
    private readonly TimerView _timer;
    /// <summary>
    /// Null until Initialize, so an offer pressed before then would only be reported.
    /// </summary>
    private SaveThePiggyLoseScreenPopupData? _data;

    [Template(Address)]
    public SaveThePiggyLoseScreenView()
    {
        SceneObject shade, panel;
        Screen(
            shade = Shade(),
            panel = Popup(_title, 1360, OnCloseButtonClicked,
                _low = PigletIslet(LowHeader),
                _high = PigletIslet(HighHeader),
                (_words = Label("", LargeInk, 840, lines: 2)).Top(534),
                _clock = WaitingFor("PIGGY_RESTED_IN", TimeFormatterKind.CooldownFormatter, out _timer).Top(694),
                _tryAgain = Button("Try again!", OnTryAgainButtonClicked).Bottom(96),
                _coinSkip = Button(_coinText, OnCoinSkipButtonClicked, width: 560, height: 160).Bottom(260),
                _adSkip = VideoButton(OnAdSkipButtonClicked, out var adText, 560).Bottom(76),
                _coins.Whole.AboveRibbon()).At(0, 0))
            .With(this);
        adText.SetLocalization("PIGGY_SKIP_VIDEO", "Watch");
        // Shade and panel stay off through the pause, so the 2.1 seconds of AnticsSeconds show the
        // scene behind the popup.
        shade.Active = false;
        panel.Active = false;
        _showScenario = [Pause(AnticsSeconds), Meanwhile(StageArt.Sound(SoundFxType.CurtainOpening)), Show(shade), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0, 0.15f)];
    }

    [Sample("piggyLost")]
    public static SaveThePiggyLoseScreenPopupData Stung() => Sampled(CooldownSkipScenarioType.NotEligible, LoseReason.AttackerHit);

    [Sample("piggyLostAndWaiting")]
    public static SaveThePiggyLoseScreenPopupData Flat() => Sampled(CooldownSkipScenarioType.CombinedSkip, LoseReason.BlockerHit);

    public void Initialize(SaveThePiggyLoseScreenPopupData data)
    {
        _data = data;
        ShowLayout(data);
        // The switch has no default arm, so a new LoseReason needs its own pictures and words
        // here, or Initialize throws.
        var (pictures, title, words) = data.Reason switch
        {
            LoseReason.AttackerHit => (Faced("Stung"), "Ouch!", "Right on the nose. It only looks bad!"),
            LoseReason.HazardContact => (Faced("Scared"), "Not in there!", "That was no bathtub, piggy!"),
            LoseReason.BlockerHit => (["pigletFlat"], "Pancake!", "Who ordered a flat piggy?"),
            LoseReason.OutOfBounds => (Faced("Worried"), "Bye-bye!", "The piggy wanted to see the world."),
        };
        // Only BlockerHit uses a single picture, at 460; the others lay a face of 330 over a body
        // of the same size.
        foreach (var picture in pictures)
            _piggy.Add(Icon(picture, data.Reason == LoseReason.BlockerHit ? 460 : 330).Bottom(0));
        // The English words serve as both key and text.
        _title.SetLocalization(title, title);
        _words.SetLocalization(words, words);
        Listen<SaveThePiggyNoVideoSignal>(ShowReason);
        SignalBus.Get<SaveThePiggyPopupOpenedSignal>().Invoke(PAGE_NAME, Source);
    }

    /// <summary>
    /// Close may be called again while the popup fades; IsLeaving then holds back a second closed
    /// signal, so it pairs with the one opened signal of Initialize.
    /// </summary>
    public override void Close()
    {
        // The pause may end, or its end be bought, while the popup fades.
        if (!IsLeaving)
            SignalBus.Get<SaveThePiggyPopupClosedSignal>().Invoke(PAGE_NAME, Source);
        base.Close();
    }

    private static string[] Faced(string face) => ["piglet", $"piglet{face}"];

    private static SaveThePiggyLoseScreenPopupData Sampled(CooldownSkipScenarioType scenario, LoseReason reason) =>
        new(
            scenario, CoinSkipCost: 50, new BindableProperty<TimeSpan> { Value = TimeSpan.FromMinutes(4) },
            static () => { }, static () => { }, static () => { }, reason);

    /// <summary>
    /// CombinedSkip shows both offers, the clock and the player's coins, with the piggy on the low
    /// islet. NotEligible shows only the button to try again, so the clock goes and the piggy
    /// stands larger on the high islet.
    /// </summary>
    private void ShowLayout(SaveThePiggyLoseScreenPopupData data)
    {
        _tryAgain.Active = data.SkipScenario == CooldownSkipScenarioType.NotEligible;
        _coinSkip.Active = data.SkipScenario is CooldownSkipScenarioType.CoinSkip or CooldownSkipScenarioType.CombinedSkip;
        _adSkip.Active = data.SkipScenario is CooldownSkipScenarioType.AdSkip or CooldownSkipScenarioType.CombinedSkip;
        // The coins a player owns matter only beside a price in coins.
        _coins.Whole.Active = _coinSkip.Active;
        _coins.SetNonLocalizedText(PlayerData.Coin.ToLocalizedIntFormatNumber("N0"));
        _clock.Active = _coinSkip.Active || _adSkip.Active;
        (_low.Active, _high.Active) = (_clock.Active, !_clock.Active);
        (_clock.Active ? _low : _high).Add(OnPath(_piggy));
        if (!_clock.Active)
        {
            // It replaces the small piggy.
            _piggy.Transform.LocalScale = new System.Numerics.Vector3(1.3f);
            Placing.RectOf(_piggy).AnchoredPosition += new System.Numerics.Vector2(0, 42);
            _words.Top(706);
            // The panel keeps room for it, too.
            _clock.Top(0);
        }
        // Two offers stand at 260 and 76, as the constructor placed them; one alone goes to 130,
        // between those places.
        if (data.SkipScenario != CooldownSkipScenarioType.CombinedSkip)
        {
            _coinSkip.Bottom(130);
            _adSkip.Bottom(130);
        }
        _timer.BindTimer(data.CooldownRemaining);
        // With the sample's cost of 50, {0} becomes 50 and follows the sprite.
        _coinText.SetLocalization("PIGGY_SKIP_COINS", "Play now <sprite=0> {0}", data.CoinSkipCost);
    }

    /// <summary>
    /// The message is placed by the ad button, since that is the offer which could not be kept.
    /// </summary>
    private void ShowReason(RewardedAdsError error) => RewardedAdsViewBase.TryShowReason(error, Placing.RectOf(_adSkip));
    private void OnAdSkipButtonClicked() => Choose("watch_ad", _data?.OnAdSkipClicked);
    private void OnCoinSkipButtonClicked() => Choose("skip_by_coins", _data?.OnCoinSkipClicked);
    private void OnTryAgainButtonClicked() => Choose("try_again", _data?.OnTryAgainClicked);
    private void OnCloseButtonClicked() => Choose("x_clicked", Close);

    /// <summary>
    /// The click is reported before the choice acts, so with the cross it comes ahead of the closed
    /// signal. A null choice leaves only the report.
    /// </summary>
    private static void Choose(string button, Action? choice)
    {
        SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke(button, PAGE_NAME);
        choice?.Invoke();
    }
}
