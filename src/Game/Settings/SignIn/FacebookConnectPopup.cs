using Modules.UI.Settings.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.SettingsNs;

/// <summary>Welcomes the player, and invites him to connect the game with Facebook. Then it makes room for the account's own window.</summary>
public sealed class FacebookConnectPopup : Component
{
    private readonly SocialUIController socialController;
    private readonly SceneObject popupHolder;
    private readonly Button fbButton, newFbButton;

    [Template("FacebookConnectPopup")]
    public FacebookConnectPopup()
    {
        Screen(popupHolder = Group(0, 0,
            Shade(),
            Popup("Sign in", 920, Hide,
                Header(Sky, 400, Twinkles(700, 260), Avatar("cat", 230, Gold).At(-150, 0), Icon("heart", 130), Avatar("bunny", 230, Blue).At(150, 0)),
                (socialController = new SocialUIController(openProfile: null, static () => { })).At(0, -210))
            .At(0, 0)).Fill())
            .With(this);
        (fbButton, newFbButton) = socialController.FacebookButtons;
    }

    [Sample("facebookConnect")]
    public static SceneObject Show() => Screen(DaySky(), new FacebookConnectPopup());

    protected override void OnStart()
    {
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

    private void Hide() => popupHolder.Active = false;
}
