/*
 * Shows a sign-in popup whose buttons and sign-in work belong to a SocialUIController. OnStart
 * adds Hide to both Facebook buttons and sets the controller to its signed-out look; OnDestroy
 * takes back the handlers and releases the controller.
 */
using Modules.UI.Settings.Scripts;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.SettingsNs;

/// <summary>Welcomes the player, and suggests connecting the game with Facebook. Then it closes for the account's window.</summary>
public sealed class FacebookConnectPopup : Component
{
    private readonly SocialUIController socialController;
    private readonly SceneObject popupHolder;
    private readonly Button fbButton, newFbButton;

    [Template("FacebookConnectPopup")]
    public FacebookConnectPopup()
    {
        // The controller gets no profile action and an empty callback for its height, as this
        // panel isn't resized.
        Screen(popupHolder = Group(0, 0,
            Shade(),
            Popup(Quiet, "Sign in", 950, Hide,
                Village(MeadowHeight, Waving("cat", x: -170), Icon("heart", 120).At(0, -20), Sitting("bunny", x: 170)),
                (socialController = new SocialUIController(openProfile: null, static () => { })).At(0, -224))
            .At(0, 0)).Fill())
            .With(this);
        (fbButton, newFbButton) = socialController.FacebookButtons;
    }

    [Sample("facebookConnect")]
    public static SceneObject Show() => Screen(DaySky(), new FacebookConnectPopup());

    protected override void OnStart()
    {
        // The controller has two Facebook buttons, and a press on either must close the popup.
        fbButton.Clicked += Hide;
        newFbButton.Clicked += Hide;
        socialController.Initialize(SettingsScreenOpenButton.Location.Lobby, "welcome popup");
        socialController.ActivateLoginVisual();
    }

    protected override void OnDestroy()
    {
        fbButton.Clicked -= Hide;
        newFbButton.Clicked -= Hide;
        socialController.Deinitialize();
    }

    /// <summary>
    /// Only hides the contents. The component lives on, so the handlers stay attached until
    /// OnDestroy.
    /// </summary>
    private void Hide() => popupHolder.Active = false;
}
