using Modules.SocialLogin.Scripts;
using Modules.UI.Settings.Scripts;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Login;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.SettingsNs;

/// <summary>
/// The player's profile and sign-in. Players of a game with tokens get a panel with all providers; for the others there are the
/// older buttons, of which this platform shows only one.
/// </summary>
public sealed class SocialUIController : Component
{
    private const float Gap = 36, TextHeight = 135;

    private readonly LocalizedText signInText;
    private readonly SocialLoginButtonController facebookButtonController, appleButtonController;
    private readonly SceneObject _profileButton, signOutButtonController, loadingBar;
    private readonly AuthPanelView _newAuthPanelView;
    private readonly Action? _changed;
    private ConfigurationService _configService = null!;

    /// <param name="openProfile">Called by the first button, which is missing without it.</param>
    /// <param name="changed">Called when it takes more or less room than before.</param>
    public SocialUIController(Action? openProfile, Action changed)
    {
        Profile = ButtonLabel(Blue, AuthButtonWidth, AuthButton.Height);
        facebookButtonController = new FacebookButtonController(this);
        appleButtonController = new AppleButtonController(this);
        Column(Gap,
            _profileButton = Button(Profile, () => openProfile?.Invoke(), Blue, AuthButtonWidth, AuthButton.Height),
            signInText = Label("Sign in to keep your progress on every device.", LargeInk, 860, lines: 2),
            facebookButtonController, appleButtonController,
            signOutButtonController = Button("Sign out", OnSignOutButtonDown, Grey, AuthButtonWidth, AuthButton.Height),
            loadingBar = Label("LOADING", Ink, 800),
            _newAuthPanelView = new AuthPanelView())
            .With(this);
        _profileButton.Active = openProfile != null;
        DeactiveAll();
        _newAuthPanelView.Deactivate();
        DeactivateLoadingBar();
        // Not before the screen around it stands.
        _changed = changed;
    }

    public const float AuthButtonWidth = 780;

    /// <summary>The text on the profile's button.</summary>
    public LocalizedText Profile { get; }
    public SettingsScreenOpenButton.Location SettingsPopupLocation { get; private set; }

    /// <summary>The buttons that lead to Facebook: the older one, and the one of the panel.</summary>
    public (Button Older, Button Newer) FacebookButtons =>
        (facebookButtonController.SceneObject.Get<Button>()!, _newAuthPanelView.ButtonOf(AuthProviders.Facebook));

    public float ShownHeight => _newAuthPanelView.ShownHeight
        + (signInText.Whole.Active ? TextHeight + Gap : 0) + (loadingBar.Active ? TextHeight + Gap : 0)
        + new[] { _profileButton, facebookButtonController.SceneObject, appleButtonController.SceneObject, signOutButtonController }
            .Count(static button => button.Active)
            * (AuthButton.Height + Gap);

    private bool HasTokens => _configService.ClientConfigData?.TokenBasedSocialLogin == true;

    [Inject]
    public void Construct(ConfigurationService configuration) => _configService = configuration;

    /// <param name="location">The name for reports.</param>
    /// <param name="windowLocation">The name of the surrounding screen for reports.</param>
    public void Initialize(SettingsScreenOpenButton.Location location, string windowLocation)
    {
        SettingsPopupLocation = location;
        _newAuthPanelView.Initialize(windowLocation);
    }

    public void Deinitialize() => _newAuthPanelView.Deinitialize();

    public void ActivateLoginVisual() => Show(isSignedIn: false);
    public void ActivateLogOutVisual() => Show(isSignedIn: true);

    public void DeactiveAll()
    {
        signInText.Whole.Active =
            facebookButtonController.SceneObject.Active = appleButtonController.SceneObject.Active = signOutButtonController.Active = false;
        _changed?.Invoke();
    }

    public void ActivateLoadingBar() => ShowLoadingBar(true);
    public void DeactivateLoadingBar() => ShowLoadingBar(false);

    /// <summary>Whichever account the player has, both are forgotten.</summary>
    public void OnSignOutButtonDown() => Nelvora.Game.Screens.UIContainer.Instance?.screenManager?.OpenScreen(
        LogOutAreYouSurePopUp.ScreenName,
        new LogOutAreYouSurePopUpScreenArguments(
            string.IsNullOrEmpty(SocialLoginData.AppleId)
                ? LogOutAreYouSurePopUpScreenArguments.LoginType.Facebook
                : LogOutAreYouSurePopUpScreenArguments.LoginType.Apple, this));

    private void Show(bool isSignedIn)
    {
        DeactiveAll();
        if (HasTokens)
        {
            _newAuthPanelView.Activate();
        }
        else
        {
            _newAuthPanelView.Deactivate();
            signInText.Whole.Active = facebookButtonController.SceneObject.Active = !isSignedIn;
            signOutButtonController.Active = isSignedIn;
        }
        _changed?.Invoke();
    }

    private void ShowLoadingBar(bool isShown)
    {
        loadingBar.Active = isShown;
        _changed?.Invoke();
    }
}
