/*
 * Shows a sign-in and a sign-out button for Google Play and Facebook, and asks IAuthService which
 * of them to offer. Initialize sets the source and subscribes to AuthButtonCompletedSignal,
 * Activate then brings the buttons up to date, and each completed attempt does so again through
 * OnCompleted. Both paths end in UpdateViewState, which also picks the text above the buttons.
 * Deinitialize ends the subscription, on destruction at the latest.
 */
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Login;

public sealed record AuthProviderButtons(AuthProviders Provider, AuthButton LoginButton, AuthButton LogoutButton);

/// <summary>Lets the player sign in, or out, at each provider that the game knows.</summary>
public sealed class AuthPanelView : Component
{
    private const string Invitation = "Sign in to keep your progress on every device.",
        Assurance = "You are signed in: your progress is safe on every device.";
    /// <summary>
    /// With the text and a button of both providers shown, ShownHeight is (135 + 36) + 2 * (140 +
    /// 36) = 523.
    /// </summary>
    private const float Gap = 36, TextHeight = 135;

    /// <summary>
    /// ButtonOf throws for a provider that isn't in this list, such as Apple.
    /// </summary>
    private readonly List<AuthProviderButtons> _buttons =
    [
        new(
            AuthProviders.GooglePlay,
            AuthButton.ForLogin(AuthProviders.GooglePlay, "Sign in with Google"),
            AuthButton.ForLogout(AuthProviders.GooglePlay, "Sign out of Google")),
        new(
            AuthProviders.Facebook,
            AuthButton.ForLogin(AuthProviders.Facebook, "Sign in with Facebook"),
            AuthButton.ForLogout(AuthProviders.Facebook, "Sign out of Facebook")),
    ];

    private readonly Listeners _signals = new();
    private readonly LocalizedText _signInText;
    private IAuthService _authService = null!;
    private string _source = "";

    public AuthPanelView()
    {
        var column = Column(Gap, _signInText = Label(Invitation, LargeInk, 840, lines: 2));
        // It keeps room for two lines, or a longer text would have to fit into the one line of the text before.
        _signInText.SceneObject.Add(new LayoutElement());
        _signInText.Whole.Active = false;
        foreach (var (_, login, logout) in _buttons)
            column.Add(login.Whole).Add(logout.Whole);
        column.With(this);
    }

    /// <summary>The height of the offers that are shown now, each with the gap below it.</summary>
    public float ShownHeight =>
        (_signInText.Whole.Active ? TextHeight + Gap : 0)
        + _buttons.Count(entry => entry.LoginButton.SceneObject.Active || entry.LogoutButton.SceneObject.Active) * (AuthButton.Height + Gap);

    /// <summary>Signs in at this provider.</summary>
    public Button ButtonOf(AuthProviders provider) => _buttons.First(entry => entry.Provider == provider).LoginButton.SceneObject.Get<Button>()!;

    [Inject]
    public void Construct(IAuthService authService) => _authService = authService;

    /// <param name="source">Names the screen around it in reports.</param>
    public void Initialize(string source)
    {
        _source = source;
        // Keeps a repeated Initialize from having OnCompleted called twice for one signal.
        SignalBus.Get<AuthButtonCompletedSignal>().Unsubscribe(OnCompleted);
        _signals.Listen<AuthButtonCompletedSignal>(OnCompleted);
    }

    public void Deinitialize() => _signals.End();

    /// <summary>
    /// Call it after Initialize: Show copies the source into the buttons, and their signals would
    /// otherwise carry an empty one.
    /// </summary>
    public void Activate() => UpdateViewState();

    public void Deactivate()
    {
        foreach (var (_, login, logout) in _buttons)
        {
            login.SceneObject.Active = false;
            logout.SceneObject.Active = false;
        }
    }

    protected override void OnDestroy() => Deinitialize();

    /// <summary>
    /// The outcome doesn't matter: after a failure too the button has to leave its loading state,
    /// which Show sees to.
    /// </summary>
    private void OnCompleted(AuthProviders provider, bool isSuccess) => UpdateViewState();

    private void UpdateViewState()
    {
        foreach (var (provider, login, logout) in _buttons)
        {
            Show(logout, _authService.CanLogout(provider));
            Show(login, _authService.CanLogin(provider));
        }
        // The text is there only while a sign-in is on offer. If the player can sign out of Google
        // and still sign in with Facebook, it is the assurance; if only signing out is possible,
        // there is none.
        _signInText.Whole.Active = _buttons.Any(entry => _authService.CanLogin(entry.Provider));
        var text = _buttons.Any(entry => _authService.CanLogout(entry.Provider)) ? Assurance : Invitation;
        _signInText.SetLocalization(text, text);
    }

    private void Show(AuthButton button, bool isShown)
    {
        button.SceneObject.Active = isShown;
        button.Source = _source;
        button.SetIdle();
    }
}
