/*
 * Celebrates a won level with confetti, the stars one by one, the reward if there is one, and then
 * the way on. Initialize stores the data and words the button. ShowAsync first awaits the base
 * class, then reveals the reward and runs the scenario for the number of stars, whose last step
 * brings the button that calls Close. Close reports the tap and the closing.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>The piggy is safe: the stars, and what the stage has earned.</summary>
public sealed class SaveThePiggyWinScreen : PopupViewBase, IPopupDataInitializable<SaveThePiggyWinScreenPopupData>
{
    public const string Address = "STP_WinScreen";
    private const string PageName = "win_screen", Source = "in_level";

    /// <summary>The piggy is happy first.</summary>
    private const float JoySeconds = 1.1f;

    private readonly StandingRewards _rewardsHolder = new(560, 200, Stand.Stump);
    private readonly LocalizedText _wayOn = ButtonLabel();
    /// <summary>
    /// A scenario's place is its number of stars less one, and each ends with the button.
    /// </summary>
    private readonly ScenarioBase[] _starsScenarios;
    private SaveThePiggyWinScreenPopupData? _data;

    [Template(Address)]
    public SaveThePiggyWinScreen()
    {
        // The filled stars, from left to right; they lie on the places of the empty ones and stay
        // off until their turn.
        SceneObject[] stars;
        SceneObject panel, confetti, shade;
        Button goOn;
        var figure = Group(530, 514, Icon("piglet", 530).At(0, 0), Icon("pigletHappy", 530).At(0, 0));
        Screen(
            shade = LitSky(900, Color.Hex("F0648E"), Color.Hex("FF9A7B"), Color.Hex("FFC98A"), Color.Hex("FFE9C4"), Color.Hex("C9A6F2")),
            confetti = Confetti().Off(),
            panel = Moment(FeastTitle("Safe and sound!", EventLooks.SaveThePiggy).Whole, close: null,
                Burst(2400).At(0, 120), Layer(Picture("piggyMeadow"), 900, 427).At(0, -132), Standing(figure, 0, -50),
                Group(
                    1000, 340, Icon("starEmpty", 290).Turn(10).At(-310, -14),
                    Icon("starEmpty", 340).At(0, 24), Icon("starEmpty", 290).Turn(-10).At(310, -14))
                    .At(0, 620),
                Group(1000, 340, stars =
                [
                    Icon("star", 290).Turn(10).At(-310, -14).SceneObject.Off(),
                    Icon("star", 340).At(0, 24).SceneObject.Off(),
                    Icon("star", 290).Turn(-10).At(310, -14).SceneObject.Off(),
                ])
                    .At(0, 620),
                _rewardsHolder.At(0, -500).Off(),
                goOn = Button(_wayOn, Close).Bottom(FeastButton)))
            .With(this);
        figure.Add(new Breathing(phase: 0.8f) { Seconds = 2.7f, Acts = [Act.Rejoice, Act.Dance] });
        // Sky, panel and button start switched off: the first two wait out JoySeconds, and the
        // button waits for the last star.
        shade.Active = false;
        panel.Active = false;
        goOn.SceneObject.Active = false;
        _showScenario =
            [Pause(JoySeconds), Meanwhile(StageArt.Sound(SoundFxType.Win)), Show(confetti), Meanwhile(Fade(shade, 1, from: 0)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
        BaseCommand[] Star(int star) => [Meanwhile(StageArt.Sound(SoundFxType.CoinArrived)), Pop(stars[star], 0.25f)];
        BaseCommand[] end = [Pop(goOn.SceneObject)];
        // Star counts from 0, so two stars play Star(0), Star(1) and then the button.
        _starsScenarios = [[.. Star(0), .. end], [.. Star(0), .. Star(1), .. end], [.. Star(0), .. Star(1), .. Star(2), .. end]];
    }

    [Sample("piggyWon")]
    public static SaveThePiggyWinScreenPopupData TwoStars() =>
        new(2, GenericRewardsData.FromGifts([new(100, 0, Modules.Gift.Scripts.GiftType.Coin)]));

    public void Initialize(SaveThePiggyWinScreenPopupData data)
    {
        _data = data;
        // The list of stages comes next, and pays the prize.
        var wayOn = data.Reward == null ? "Continue" : "To your prize";
        _wayOn.SetLocalization(wayOn, wayOn);
        SignalBus.Get<SaveThePiggyPopupOpenedSignal>().Invoke(PageName, Source);
    }

    public override async Task ShowAsync()
    {
        await base.ShowAsync();
        // Without a reward the holder stays off, as it was built. Below, 1 star takes scenario 0
        // and 2 stars take scenario 1; any other number, or no data, takes scenario 2 with all
        // three.
        if (_data?.Reward is { } reward)
        {
            _rewardsHolder.SceneObject.Active = true;
            _rewardsHolder.SetRewards(reward, default);
        }
        // The way on comes with the last star, and must be heard at once.
        _starsScenarios[_data?.Stars is 1 or 2 ? _data.Stars - 1 : 2].ExecuteSafe();
    }

    /// <summary>
    /// The button calls Close directly, so its click is reported here, ahead of the closed signal.
    /// Page name and source are those of the opened signal in Initialize, so the two can be paired.
    /// </summary>
    public override void Close()
    {
        SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke("tap_to_continue", PageName);
        SignalBus.Get<SaveThePiggyPopupClosedSignal>().Invoke(PageName, Source);
        base.Close();
    }
}
