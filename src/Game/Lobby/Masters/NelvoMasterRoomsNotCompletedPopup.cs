/*
 * Shows one of three messages about the masters mode in a single popup. The constructor builds a
 * view for each type in the same place, and activation reads the type from the arguments and
 * leaves just the matching view active. The exit button and the views' own buttons end in Leave,
 * which closes the popup and then runs the opener's action.
 */
using Data.DataBaseNS;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Masters;

public enum NelvoMasterRoomsNotCompletedPopupType { Default = 0, Join = 1, Claim = 2 }

/// <summary>
/// The action travels in the base class, where Leave picks it up; only the choice of view is added
/// here.
/// </summary>
public sealed class NelvoMasterRoomsNotCompletedArguments(NelvoMasterRoomsNotCompletedPopupType popupType, Action? onCompleteAction)
    : ScreenArguments(onCompleteAction)
{
    public NelvoMasterRoomsNotCompletedPopupType popupType { get; } = popupType;
}

/// <summary>Tells of the masters mode: that it will come, that one may join, or that there is a prize.</summary>
public sealed class NelvoMasterRoomsNotCompletedPopup : PopUp
{
    public const string ScreenName = "NelvoMasterRoomsNotCompletedPopup";
    private const string DefaultJoinInfoTranslationKey = "JX_ELIGIBLE_EVENT_POP_UP_CASE",
        RemoveRoomJoinInfoTranslationKey = "JX_ELIGIBLE_EVENT_POP_UP_ROOMREMOVED";

    private readonly SceneObject continueView, joinView, claimView;
    private readonly LocalizedText joinInfoText = FeastMessage("");
    private NelvoMasterRoomsNotCompletedArguments? args;

    [Template(ScreenName)]
    public NelvoMasterRoomsNotCompletedPopup() => Screen(
        AreaSky(IslandLook.Masters),
        PopUpContainer = Moment(FeastTitle("Hole Master", EventLooks.Masters).Whole, OnExitButtonDown,
            Burst(2400).At(0, 180), Standing(Group(640, 386, Icon("crownCushion", 640).At(0, 0)), 0, MomentGround),
            Icon("crown", 740).At(0, 32), Twinkles(1000, 900).At(0, 160),
            continueView = View(FeastMessage("Every level won! Keep playing until new ones come.", lines: 3), "Continue", OnContinueButtonDown),
            joinView = View(joinInfoText, "Join", OnEnterButtonDown),
            claimView = View(FeastMessage("Your masters' prize is ready!"), "Claim", OnEnterButtonDown)))
        .With(this);

    /// <summary>
    /// Opens the Join view with no action, so leaving the sample does nothing but close it.
    /// </summary>
    [Sample("mastersInvitation")]
    public static SceneObject Invitation() =>
        SampleOpening.Open(
            new NelvoMasterRoomsNotCompletedPopup(),
            new NelvoMasterRoomsNotCompletedArguments(NelvoMasterRoomsNotCompletedPopupType.Join, onCompleteAction: null));

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Missing arguments, or those of another kind, become null: the Default view is then shown
        // and Leave finds no action to run.
        args = screenArguments as NelvoMasterRoomsNotCompletedArguments;
        UpdateView(args?.popupType ?? NelvoMasterRoomsNotCompletedPopupType.Default);
    }

    /// <summary>
    /// The opener isn't told which button was pressed, since the three handlers do the same. It has
    /// to know from the type it asked for what should follow.
    /// </summary>
    public void OnContinueButtonDown() => Leave();
    public void OnExitButtonDown() => Leave();
    public void OnEnterButtonDown() => Leave();

    /// <summary>
    /// Each view fills its parent, so the three lie on top of each other and only their Active
    /// flags decide which one is seen.
    /// </summary>
    private static SceneObject View(LocalizedText words, string button, Action click) =>
        Group(0, 0, words.Whole, Button(button, click).Bottom(FeastButton)).Fill();

    private void UpdateView(NelvoMasterRoomsNotCompletedPopupType type)
    {
        continueView.Active = type == NelvoMasterRoomsNotCompletedPopupType.Default;
        joinView.Active = type == NelvoMasterRoomsNotCompletedPopupType.Join;
        claimView.Active = type == NelvoMasterRoomsNotCompletedPopupType.Claim;
        // Only the Join view shows this text, yet it is set for any type. The setting is read at
        // each activation, so a change shows at the next opening.
        var key = GameSettingsData.RemoveRoomConditionFromNelvoMasters ? RemoveRoomJoinInfoTranslationKey : DefaultJoinInfoTranslationKey;
        joinInfoText.SetLocalization(key, key);
    }

    /// <summary>The code that opened the popup decides what happens next.</summary>
    private void Leave()
    {
        // The field is emptied before anything else happens, so a second press while the popup
        // closes finds null and the action runs at most once per activation. Close comes before
        // the action, so a screen that the action opens follows this popup's closing.
        var left = args;
        args = null;
        Close();
        left?.onCompleteAction?.Invoke();
    }
}
