/*
 * Shows the buttons and the banner that go with the table of friends. The owner calls Activate
 * with the player's situation; the view then shows or hides its two button components, moves the
 * banner and sets Height, which tells how much room the buttons take. Each button component plays
 * its own show and hide scenarios and reports clicks by signal. The Facebook one also hides itself
 * after a successful login.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Login;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Friends;

/// <summary>Around the table of friends: what the player can do to have more of them in it.</summary>
public sealed class FriendsLeaderboardView : Component
{
    public const float Width = 922;

    /// <summary>
    /// BannerHeight is both the banner's size and a term in its placing in Activate, so the two
    /// stay in step.
    /// </summary>
    private const float Gap = 36, BannerHeight = 510;

    private readonly float _height;
    private readonly SceneObject _playWithFriendsComponent;
    private readonly ConnectFacebookComponentView _connectFacebookComponent = new();
    private readonly InviteFriendsComponentView _inviteFriendsComponent = new();

    /// <param name="height">The height of the whole table.</param>
    public FriendsLeaderboardView(float height)
    {
        _height = height;
        var friends = Group(
            940, 360, Figure("bunnyStanding", 300, 0.2f).Bottom(0, -305),
            Figure("foxStanding", 324, 0.5f).Bottom(0), Figure("frogStanding", 300, 0.8f).Bottom(0, 305));
        Group(Width, height,
            Column(Gap, _connectFacebookComponent, _inviteFriendsComponent).Bottom(0),
            _playWithFriendsComponent =
                Group(Width, BannerHeight, friends.Top(0), Label("PLAY_WITH_FRIENDS", LargeInk, 840, lines: 2).Top(376)).Off())
            .With(this);
    }

    /// <summary>How much of the table's lower end the buttons cover.</summary>
    public float Height { get; private set; }

    /// <summary>
    /// A sample of the fullest case: without friends and without Facebook, the banner and both
    /// buttons are visible.
    /// </summary>
    [Sample("friendsTableWithoutFriends")]
    public static SceneObject WithoutFriends()
    {
        var view = new FriendsLeaderboardView(900);
        view.Activate(hasFriends: false, isInviteFriendsActive: true, isConnectedToFacebook: false);
        return Panel(PopupWidth, 1010, view.Bottom(70));
    }

    public void Activate(bool hasFriends, bool isInviteFriendsActive, bool isConnectedToFacebook)
    {
        // Connecting is offered only to players who have no friends yet; one with friends from
        // elsewhere doesn't see the button.
        var canConnect = !hasFriends && !isConnectedToFacebook;
        _playWithFriendsComponent.Active = !hasFriends;
        if (isInviteFriendsActive)
            _inviteFriendsComponent.Activate();
        else
            _inviteFriendsComponent.Deactivate();
        if (canConnect)
            _connectFacebookComponent.Activate();
        else
            _connectFacebookComponent.Deactivate();
        // Each visible button counts with one gap. The invitation alone gives 150 + 36 = 186, and
        // no button gives 0.
        Height = (isInviteFriendsActive ? InviteFriendsComponentView.Height + Gap : 0) + (canConnect ? AuthButton.Height + Gap : 0);
        // Centres the banner in what the buttons leave free. With a table of 900 and a Height of
        // 186, 204 remain beside the banner's 510, so it stands 186 + 102 = 288 above the lower
        // end. Height must be set before this line.
        _playWithFriendsComponent.Bottom(Height + (_height - Height - BannerHeight) / 2);
    }

    public void Deactivate()
    {
        _inviteFriendsComponent.Deactivate();
        _connectFacebookComponent.Deactivate();
        _playWithFriendsComponent.Active = false;
        // Nothing covers the table any more, so its owner can use the full height.
        Height = 0;
    }
}

/// <summary>Signs in at Facebook, where the player's friends may be.</summary>
public sealed class ConnectFacebookComponentView : Component
{
    private readonly AuthButton _authButton = AuthButton.ForLogin(AuthProviders.Facebook, "Sign in with Facebook");
    private readonly ScenarioBase _showScenario, _hideScenario;
    /// <summary>
    /// Filled only between Activate and Deactivate, so a login made while the button is hidden
    /// isn't handled here.
    /// </summary>
    private readonly Listeners _signals = new();

    public ConnectFacebookComponentView()
    {
        // Names the place of the button, as the same kind of button can stand elsewhere.
        _authButton.Source = "friends_leaderboard";
        _authButton.SceneObject.Get<Button>()!.Clicked += OnFacebookConnectClicked;
        var whole = _authButton.SceneObject.With(this);
        _showScenario = [Show(whole)];
        _hideScenario = [Hide(whole)];
    }

    public void Activate()
    {
        // Activate may be called repeatedly. Without this, each call would add another listener
        // and one login would be handled several times.
        UnregisterEvents();
        _signals.Listen<AuthButtonCompletedSignal>(OnSocialLoggedInSuccessfully);
        _showScenario.ExecuteSafe();
    }

    public void Deactivate()
    {
        _hideScenario.ExecuteSafe();
        UnregisterEvents();
    }

    /// <summary>
    /// The signal outlives the component, so a view destroyed while active must stop listening, or
    /// the signal would still call it.
    /// </summary>
    protected override void OnDestroy() => UnregisterEvents();

    private void UnregisterEvents() => _signals.End();

    /// <summary>The button itself has begun to sign in.</summary>
    private static void OnFacebookConnectClicked() => SignalBus.Get<LeaderboardPopupClickSignal>().Invoke("facebook_login");

    private void OnSocialLoggedInSuccessfully(AuthProviders provider, bool isSuccess)
    {
        // The signal comes for failures and other providers too. The button is made usable again
        // in every case, but is hidden only when Facebook has succeeded.
        _authButton.SetIdle();
        if (provider == AuthProviders.Facebook && isSuccess)
            Deactivate();
    }
}

/// <summary>
/// Opens the invitation of friends through an injected command; whether the button is offered at
/// all is decided by FriendsLeaderboardView.
/// </summary>
public sealed class InviteFriendsComponentView : Component
{
    /// <summary>
    /// Public because FriendsLeaderboardView reckons with it; the button is built with the same
    /// value, so the reserved room fits.
    /// </summary>
    public const float Height = 150;

    private readonly ScenarioBase _showScenario, _hideScenario;
    /// <summary>
    /// Set by Inject, which must have run before the button can be clicked.
    /// </summary>
    private IShowInviteFriendsMainPopupCommand _inviteFriendsCommand = null!;

    public InviteFriendsComponentView()
    {
        var whole = Button("Invite friends", OnInviteButtonClicked, Green, 760, Height).SceneObject.With(this);
        _showScenario = [Show(whole)];
        _hideScenario = [Hide(whole)];
    }

    [Inject]
    public void Inject(IShowInviteFriendsMainPopupCommand inviteFriendsCommand) => _inviteFriendsCommand = inviteFriendsCommand;

    public void Activate() => _showScenario.ExecuteSafe();
    public void Deactivate() => _hideScenario.ExecuteSafe();

    private void OnInviteButtonClicked()
    {
        _inviteFriendsCommand.Execute();
        SignalBus.Get<LeaderboardPopupClickSignal>().Invoke("invite_friends");
    }
}
