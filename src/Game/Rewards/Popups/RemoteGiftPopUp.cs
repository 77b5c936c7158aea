/*
 * Shows a gift landing in a scene and, on closing, calls back whoever opened the popup. The
 * constructor builds the screen and the arrival scenario once; Activate stores the arguments and
 * plays the scenario. The container and the Continue button are both given OnCloseButtonDown.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.RemoteGift.Scripts;

public sealed class RemoteGiftPopUpArguments : ScreenArguments
{
    /// <summary>Lets go on what has opened the popup.</summary>
    public Action? remoteGiftGameActionComplete { get; init; }
}

/// <summary>Tells the player that somebody has sent a gift, which the player already has.</summary>
public sealed class RemoteGiftPopUp : PopUp
{
    public const string ScreenName = "RemoteGiftPopUp";

    private readonly ScenarioBase _arrival;
    private RemoteGiftPopUpArguments? _arguments;

    [Template(ScreenName)]
    public RemoteGiftPopUp()
    {
        var (gift, dust) = (Group(640, 600, Icon("giftLarge", 640).At(0, 0)), Sparkles(900));
        Screen(
            AreaSky(IslandLook.Garden),
            PopUpContainer = Moment(FeastTitle("A present for you!").Whole, OnCloseButtonDown,
                Burst(2400).At(0, 60), Standing(Figure("guestFox", 600, 0.4f), -203, MomentGround + 46),
                Standing(gift, 222, MomentGround - 10), Group(0, 0).At(222, MomentGround).With(dust), Twinkles(1000, 1100),
                FeastMessage("Somebody thought of you. It's already yours!").Whole,
                Button("Continue", OnCloseButtonDown).Bottom(FeastButton)))
            .With(this);
        // The screen already holds the gift, so it is hidden before it lands. Land runs alongside
        // the pause of FallSeconds, which holds back sound and dust until the fall is over.
        _arrival = [Hide(gift), Pause(0.2f), Meanwhile(Land(gift)), Pause(FallSeconds), Sound(SoundFxType.BoxWiggleCreate), Call(dust.Play)];
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        // Arguments of another type, or none, give null, and closing then calls nothing. Each
        // activation replaces the callback of the last one.
        _arguments = screenArguments as RemoteGiftPopUpArguments;
        base.Activate(screenArguments);
        _arrival.ExecuteSafe();
    }

    public void OnCloseButtonDown()
    {
        // The callback runs only after Close has returned.
        Close();
        _arguments?.remoteGiftGameActionComplete?.Invoke();
    }
}
