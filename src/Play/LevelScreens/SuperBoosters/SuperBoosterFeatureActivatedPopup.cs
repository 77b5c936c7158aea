using Modules.SuperBooster;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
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

    private readonly SceneObject _shoe;
    private readonly ScenarioBase _jumpScenario;
    private bool _hasJumped;

    [Template(Address)]
    public SuperBoosterFeatureActivatedPopup()
    {
        SceneObject title, words, goOn, sky, rays;
        Screen(
            sky = TreasureSky(),
            rays = Group(0, 0, Rays(820).At(0, 0), Glow(1100).At(0, 0)).At(0, 160),
            title = Ribbon("Super booster", 860).Top(520).Whole,
            _shoe = Icon("wingedShoe", 560).At(0, 160).SceneObject,
            words = Label("Your hole is faster until you lose a level!", Title.At(64), 940, lines: 2).At(0, -230).Whole,
            Pressable(Glass().Add(goOn = TapHint("Tap to go on").Whole), "anywhere", GoOn).SceneObject)
            .With(this);
        _showScenario = [Hide(words, goOn), Meanwhile(Fade(sky, 1, from: 0)), Sound(SoundFxType.SuperChameleonFireStart), Meanwhile(Pop(rays)), Meanwhile(Pop(title)), Pop(_shoe, 0.5f), Pop(words), Wait(0.4f), Fade(goOn, 1)];
        _jumpScenario = [Hide(title, words, goOn, rays), Meanwhile(Fade(sky, 0, 0.3f)), Move(_shoe, y: -960, seconds: 0.45f), Sound(SoundFxType.SuperChameleonFireHit), Haptic(), Fade(_shoe, 0, 0.1f), Call(PlayButtonAnimation)];
        _hideScenario = [Fade(sky, 0, 0.2f)];
    }

    [Sample("superBoosterActivated")]
    public static SuperBoosterActivationPopupData Won() => new();

    public void Initialize(SuperBoosterActivationPopupData data) { }

    public override Task ShowAsync()
    {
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
        await _jumpScenario.ExecuteCommandsSafe();
        Close();
    }

    private void PlayButtonAnimation()
    {
        if (UIContainer.Instance?.LobbyScreen?.GetPlayButtonRectTransform() is { } play)
            Pulse(play.SceneObject, 1.3f, 0.45f).Execute().Forget();
    }
}
