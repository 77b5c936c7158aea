using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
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

    private readonly StandingRewards _rewardsHolder = new(560, 200);
    private readonly SceneObject _prizes;
    private readonly ScenarioBase[] _starsScenarios;
    private SaveThePiggyWinScreenPopupData? _data;

    [Template(Address)]
    public SaveThePiggyWinScreen()
    {
        SceneObject[] stars;
        SceneObject panel, confetti, shade;
        Button goOn;
        var figure = Group(330, 320, Icon("piglet", 330).At(0, 0), Icon("pigletHappy", 330).At(0, 0));
        Screen(
            shade = Shade(), confetti = Confetti().Off(),
            panel = Popup("Safe and sound!", 1570, null,
                Meadow(520, OnPath(figure)),
                Group(700, 240, Icon("starEmpty", 210).Turn(10).At(-225, -10), Icon("starEmpty", 240).At(0, 12), Icon("starEmpty", 210).Turn(-10).At(225, -10)).Top(560),
                Group(700, 240, stars = [Icon("star", 210).Turn(10).At(-225, -10).SceneObject.Off(), Icon("star", 240).At(0, 12).SceneObject.Off(), Icon("star", 210).Turn(-10).At(225, -10).SceneObject.Off()]).Top(560),
                _prizes = Group(860, 460, Label("Your prize waits in the list of stages:", LargeInk, 840, lines: 2).Top(0), _rewardsHolder.Bottom(0)).Top(800).Off(),
                goOn = Button("Continue", Close).Bottom(64)).At(0, 0))
            .With(this);
        figure.Add(new global::Nelvora.Game.Presentation.Theme.Floating(height: 10, seconds: 0.9f, swing: 3));
        (shade.Active, panel.Active) = (false, false);
        goOn.SceneObject.Active = false;
        _showScenario = [Wait(JoySeconds), Meanwhile(StageArt.Sound(SoundFxType.Win)), Show(confetti), Meanwhile(Fade(shade, 0.72f, from: 0)), Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
        BaseCommand[] Star(int star) => [Meanwhile(StageArt.Sound(SoundFxType.CoinArrived)), Pop(stars[star], 0.25f)];
        BaseCommand[] end = [Pop(goOn.SceneObject)];
        _starsScenarios = [[.. Star(0), .. end], [.. Star(0), .. Star(1), .. end], [.. Star(0), .. Star(1), .. Star(2), .. end]];
    }

    [Sample("piggyWon")]
    public static SaveThePiggyWinScreenPopupData TwoStars() => new(2, GenericRewardsData.FromGifts([new(100, 0, Modules.Gift.Scripts.GiftType.Coin)]));

    public void Initialize(SaveThePiggyWinScreenPopupData data)
    {
        _data = data;
        SignalBus.Get<SaveThePiggyPopupOpenedSignal>().Invoke(PageName, Source);
    }

    public override async Task ShowAsync()
    {
        await base.ShowAsync();
        if (_data?.Reward is { } reward)
        {
            _prizes.Active = true;
            _rewardsHolder.SetRewards(reward, default);
        }
        // The way on comes with the last star, and must be heard at once.
        _starsScenarios[_data?.Stars is 1 or 2 ? _data.Stars - 1 : 2].ExecuteSafe();
    }

    public override void Close()
    {
        SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke("tap_to_continue", PageName);
        SignalBus.Get<SaveThePiggyPopupClosedSignal>().Invoke(PageName, Source);
        base.Close();
    }
}
