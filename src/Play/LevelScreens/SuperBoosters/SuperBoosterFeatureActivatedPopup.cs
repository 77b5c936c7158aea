/*
 * Celebrates the newly won super booster with its shoe, a message and one button. The constructor
 * prepares the scenarios for showing and hiding, and a third one for the jump. Pressing the button
 * leads through GoOn to Jump, which plays that third scenario and then closes the popup. During it
 * the shoe flies to the lobby's play button, which pulses when hit.
 */
using Modules.SuperBooster;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

public sealed record SuperBoosterActivationPopupData(string ImpressionSource = "");

/// <summary>The player has won it: its shoe jumps into the button for the next level.</summary>
public sealed class SuperBoosterFeatureActivatedPopup : PopupViewBase, IPopupDataInitializable<SuperBoosterActivationPopupData>
{
    public const string Address = "QV_SuperBooster_V2_Activation_Popup";

    private const float ShoeSize = 600;

    private readonly Image _shoe;
    private readonly ScenarioBase _jumpScenario;
    /// <summary>
    /// Set by the first press and never reset, so further presses during the jump don't start a
    /// second one.
    /// </summary>
    private bool _hasJumped;

    [Template(Address)]
    public SuperBoosterFeatureActivatedPopup()
    {
        const float ground = -290;
        SceneObject title, words, goOn, sky, rays;
        Screen(
            sky = TreasureSky(),
            rays = Group(0, 0, Burst(1500).At(0, 110), HolePicture(860, 270).At(0, ground), Glow(900).At(0, 110), Twinkles(900, 620).At(0, 110))
                .At(0, 0),
            title = FeastTitle("Super booster").Whole,
            _shoe = Icon("wingedShoe", ShoeSize).At(0, 110),
            words = FeastMessage("Your hole is faster until you lose a level!").Whole,
            goOn = Button("Continue", GoOn).Bottom(FeastButton).SceneObject)
            .With(this);
        _showScenario =
        [
            Hide(words, goOn), Meanwhile(Emerge(SceneObject, seconds: 0.3f)), Sound(SoundFxType.SuperChameleonFireStart),
            Meanwhile(Pop(rays)), Meanwhile(Pop(title)), Pop(_shoe.SceneObject, 0.5f), Pop(words), Pop(goOn),
        ];
        // The surroundings go first, so that the shoe is alone when it flies. JumpIntoPlayButton
        // returns the task of its flight, which lets the sound and the pulse follow the landing.
        _jumpScenario =
        [
            Hide(title, words, goOn, rays), Meanwhile(Fade(sky, 0, 0.3f)), Call(JumpIntoPlayButton),
            Sound(SoundFxType.SuperChameleonFireHit), Haptic(), Call(PlayButtonAnimation),
        ];
        _hideScenario = [Fade(sky, 0, 0.2f)];
    }

    /// <summary>
    /// Looked up anew at each use, and null while there is no container or lobby screen. Both
    /// callers then leave out their part.
    /// </summary>
    private static SceneObject? PlayButton => UIContainer.Instance?.LobbyScreen?.GetPlayButtonRectTransform().SceneObject;

    [Sample("superBoosterActivated")]
    public static SuperBoosterActivationPopupData Won() => new();

    public void Initialize(SuperBoosterActivationPopupData data) { }

    public override Task ShowAsync()
    {
        // Goes out before the base class begins to show the popup, not after it has appeared.
        SignalBus.Get<FeatureActivatedPopupImpressionSignal>().Invoke(SuperBoosterConsts.SuperChameleon);
        return base.ShowAsync();
    }

    private void GoOn()
    {
        if (!_hasJumped)
            Jump().Forget();
        _hasJumped = true;
    }

    private async Task Jump()
    {
        // Closing has to wait for the scenario, because the shoe is thrown from this popup's own
        // scene object.
        await _jumpScenario.ExecuteCommandsSafe();
        Close();
    }

    private Task JumpIntoPlayButton()
    {
        // The shoe itself is hidden because its sprite is thrown in its place, from the same spot,
        // shrinking from 600 to 600 * 0.2 = 120. Without a play button it just vanishes, and the
        // finished task lets the scenario go on to the closing.
        _shoe.SceneObject.Active = false;
        return PlayButton is { } play
            ? SceneObject.Throw(
                _shoe.Sprite!, ShoeSize, SceneObject.MiddleOf(_shoe.SceneObject), SceneObject.MiddleOf(play), height: 160, seconds: 0.6f,
                lastScale: 0.2f)
            : Task.CompletedTask;
    }

    private void PlayButtonAnimation()
    {
        // Not waited for, so the popup can close while the button still pulses.
        if (PlayButton is { } play)
            Pulse(play, 1.3f, 0.45f).Execute().Forget();
    }
}
