/*
 * Explains the super booster, shows the wins on a bar, and offers one button to leave by.
 * Initialize fills in the text, the bar and the buttons from its data and from the booster's
 * state, so Construct must have run before it. Play passes the press on to a hidden PlayButton
 * that Initialize has activated. The popup's own buttons all end in Leave, which closes it and
 * reports the button's name.
 */
using Modules.SuperBooster;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.Lobby;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

/// <param name="DisablePlayButton">True if something else waits in the lobby, so that the player can only continue to that.</param>
public sealed record SuperBoosterViewData(SuperBoosterAccumulationData AccumulationData, bool DisablePlayButton);

/// <summary>Explains the super booster, and how many wins are still missing.</summary>
public sealed class SuperBoosterFeaturePopup : PopupViewBase, IPopupDataInitializable<SuperBoosterViewData>
{
    public const string Address = "SuperBoosterFeaturePopup";

    private readonly StepBar _bar;
    private readonly LocalizedText _description;
    /// <summary>
    /// Both stand in the same place, and Initialize shows exactly one of them, depending on
    /// DisablePlayButton.
    /// </summary>
    private readonly SceneObject _play, _letsGo;

    /// <summary>Knows what comes next. It is pressed by the popup's own button, and never seen.</summary>
    private readonly PlayButton _playButton = new(isOnLobby: false);
    private SuperboosterService _booster = null!;
    private TutorialFlowController<SuperBoosterTutorialFlowService> _tutorials = null!;

    [Template(Address)]
    public SuperBoosterFeaturePopup()
    {
        SceneObject popup, shoe;
        Screen(
            Shade(),
            popup = Popup("Super booster", 1240, () => Leave("X"),
                Meadow(
                    560, HolePicture(520, 168).Bottom(46),
                    shoe = Group(360, 360, Glow(560).At(0, 0), Icon("wingedShoe", 330).At(0, 0)).At(0, 20),
                    Somebody(Stance.Amazed, "tiger", 280, -345)),
                _description = Label("", LargeInk, 820, lines: 2).Top(620),
                (_bar = new StepBar(760, 74)).Top(810),
                _play = Button("Play", Play).Bottom(64).SceneObject,
                _letsGo = Button("Let's go!", () => Leave("LetsGo")).Bottom(64).SceneObject),
            _playButton.Whole.Off())
            .With(this);
        // Marks the bar with the same id that OnStart passes on when it asks for the tutorial.
        _bar.SceneObject.Add(new TutorialObject(TutorialIdMap.SuperBoosterInfo));
        _showScenario = [Pop(popup), Pulse(shoe, 1.3f, 0.4f)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Inject]
    public void Construct(SuperboosterService booster, TutorialFlowController<SuperBoosterTutorialFlowService> tutorials) =>
        (_booster, _tutorials) = (booster, tutorials);

    [Sample("superBooster")]
    public static SuperBoosterViewData TwoOfThree() => new(new(2, 2, 3), DisablePlayButton: false);

    public void Initialize(SuperBoosterViewData data)
    {
        var wins = data.AccumulationData;
        // The text depends on the booster's state at this moment, while the numbers come from the
        // data. The placeholder gets all the wins needed, not the rest: at 2 of 3 wins the text
        // says 3, and the bar shows the 2.
        if (_booster.Handler.IsActiveState())
            _description.SetLocalization("sb_feature_popup_body_active", "Activated!");
        else
            _description.SetLocalization("sb_feature_popup_body", "Beat {0} Levels to activate the Super Booster!", wins.MaxStreak);
        _bar.Show(wins.Streak, wins.MaxStreak);
        // The hidden button must be activated before Play can press it. Off comes afterwards, so
        // that it stays unseen whatever the activation does to it.
        _playButton.Activate(GameState.NORMALSEQUENCE, PlayButtonOpenLocation.Lobby);
        _playButton.Off();
        _play.Active = !data.DisablePlayButton;
        _letsGo.Active = data.DisablePlayButton;
    }

    /// <summary>
    /// Asked for here and not in Initialize. Whether a tutorial really starts is left to the
    /// controller, and the popup goes on either way.
    /// </summary>
    protected override void OnStart() => _tutorials.TryTriggerTutorial(TutorialIdMap.SuperBoosterInfo);

    private void Play()
    {
        // The press comes first, while the popup that holds the hidden button is still open.
        _playButton.OnPlayButtonDown();
        Leave("Play");
    }

    private void Leave(string button)
    {
        // Closing is asked for before the signals go out, so listeners are called when the popup
        // is already on its way out. Both signals carry the same button name: "X", "LetsGo" or
        // "Play".
        Close();
        SignalBus.Get<FeaturePopupClickSignal>().Invoke(new(button, SuperBoosterConsts.SuperChameleon));
        SignalBus.Get<FeaturePopupClosedSignal>().Invoke(new(button, SuperBoosterConsts.SuperChameleon));
    }
}
