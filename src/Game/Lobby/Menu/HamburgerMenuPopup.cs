/*
 * Builds the menu once and fits it to the player at each activation: avatar, sign-in panel, the
 * rows for friends and partners, and finally the height. What is on offer comes from the injected
 * services, and prepared scenarios switch the rows between their two looks. The click handlers
 * open another screen and then close the menu. The opener's action is kept in _menuArguments and
 * runs on deactivation, whichever way the menu was closed. Sign-in signals refresh the avatar or
 * the height while the menu is open.
 */
using Modules.Core.Scripts.Stats;
using Modules.DavereVuvuvevido.Tournament.Scripts.UI;
using Modules.LiveEvent.Scripts;
using Modules.UI.Settings.Scripts;
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common.SettingsNotification;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.SettingsNs;

/// <summary>The newer menu: who the player is, and the ways to settings, friends and profile.</summary>
public sealed class HamburgerMenuPopup : PopUp
{
    public const string ScreenName = SettingsPopupNameResolver.Menu;

    /// <summary>
    /// Seconds that the menu stays after the partner invitation has been opened.
    /// </summary>
    private const double PartnerNeeds = 0.3;
    /// <summary>
    /// Where the list of entries begins: below the player stage with a gap of 42. The layout and
    /// FitHeight both use it, so they can't drift apart. With a list 600 high and a sign-in panel
    /// 200 high, the popup becomes Above + 910 high, 110 of which is spare room.
    /// </summary>
    private const float Above = PlayerStage.Height + 42;

    private readonly LocalizedText invitePartnerTooltipText;
    private readonly PlayerStage _player = new();
    private readonly AuthPanelView newAuthPanelView;
    private readonly ScenarioBase friendsActiveScenario, friendsInactiveScenario, partnersActiveScenario, partnersInactiveScenario;
    private readonly SceneObject _entries, _friends, _partners;
    /// <summary>
    /// Null until Construct has run. The menu still opens without it, but then the friends row is
    /// hidden, the partner row is disabled and no statistics are sent.
    /// </summary>
    private MenuServices? _services;
    /// <summary>
    /// This default keeps the field from being null before the first activation; each activation
    /// replaces it.
    /// </summary>
    private SettingsScreenArguments _menuArguments = new(SettingsScreenOpenButton.Location.Lobby, onCompleteAction: null);

    [Template(ScreenName)]
    public HamburgerMenuPopup()
    {
        var mark = Badge("").Off();
        SceneObject onwards;
        // The arrow is kept in a variable of its own because the partner scenarios below show and
        // hide it apart from the tooltip and the mark.
        var besidePartner = Group(
            290, 70, (invitePartnerTooltipText = Label("", SmallInk, 196, align: 1, lines: 2)).Right(0),
            mark.Right(70), onwards = Onwards().Right(0));
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(Quiet, "Menu", 1300, OnExitClick,
                _player.SceneObject,
                _entries = QuietList(
                    Entry("gear", "Settings", Onwards(), OnSettingsClick),
                    _friends = Entry("team", "Invite friends", Onwards(), OnInviteFriendsClick),
                    _partners = Entry("heart", "Play with a partner", besidePartner, OnPartnersClick),
                    Entry("pencil", "Your profile", Onwards(), OnEditCredentialsClick)).Top(Above),
                (newAuthPanelView = new AuthPanelView()).Bottom(60)))
            .With(this);
        besidePartner.Add(new SettingsNotificationMarkView(mark, SettingsButton.InvitePartner));
        // A lesson lifts the row out of the darkened menu: without something behind them its words could not be read.
        var plate = Group(QuietWidth - 24, 136).At(0, 0);
        plate.Add(new Image { Tint = Color.Hex("FFF9EC") });
        _partners.Add(plate);
        // The plate was added after the row's icon and words and would cover them. As the first
        // child it lies behind them.
        plate.SiblingIndex = 0;
        _partners.Add(new TutorialObject(TutorialIdMap.InvitePartnerFtueStep2, _partners.Get<Button>()));
        friendsActiveScenario = [Show(_friends)];
        friendsInactiveScenario = [Hide(_friends)];
        // An inactive friends row disappears, but an inactive partner row stays, faded to 0.55 and
        // without its arrow, so that its tooltip can still be read.
        partnersActiveScenario = [Fade(_partners, 1, 0), Show(onwards)];
        partnersInactiveScenario = [Fade(_partners, 0.55f, 0), Hide(onwards)];
    }

    /// <summary>The services that the menu needs.</summary>
    public sealed record MenuServices(
        IGameSettingsService Settings, IPlayerCredentialsService Credentials, IOfflineService Offline, AppCycleAnalyticsService Analytics);

    [Inject]
    public void Construct(
        IGameSettingsService settings, IPlayerCredentialsService credentials, IOfflineService offline, AppCycleAnalyticsService analytics) =>
        _services = new(settings, credentials, offline, analytics);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        SignalBus.Get<SettingsPopUpStatusSignal>().Invoke(true);
        base.Activate(screenArguments);
        // Arguments of another kind are wrapped anew, with the lobby as the location, so that
        // their action still runs when the menu closes.
        _menuArguments = screenArguments as SettingsScreenArguments
            ?? new(SettingsScreenOpenButton.Location.Lobby, screenArguments?.onCompleteAction);
        ShowAvatar();
        newAuthPanelView.Initialize("Settings");
        newAuthPanelView.Activate();
        (_services?.Settings.IsInviteFriendsButtonActive == true ? friendsActiveScenario : friendsInactiveScenario).ExecuteSafe();
        var hasPartners = _services?.Settings.IsInvitePartnerButtonEnabled == true;
        (hasPartners ? partnersActiveScenario : partnersInactiveScenario).ExecuteSafe();
        // The scenario only changes the look of the row, so its button has to be switched on or
        // off here as well.
        _partners.Get<Button>()!.Interactable = hasPartners;
        var tooltip = _services?.Settings.InvitePartnerButtonTooltipKey ?? "";
        invitePartnerTooltipText.SetLocalization(tooltip, tooltip);
        _services?.Analytics.SendMenuImpressionEvent(_menuArguments.location);
        ListenWhileOpen<AuthLoginActionSignal>(OnSignedInOrOut);
        ListenWhileOpen<AuthLogoutActionSignal>(OnSignedInOrOut);
        ListenWhileOpen<AuthButtonCompletedSignal>((AuthProviders _, bool _) => FitHeight());
        // This has to follow the steps above: the friends row must be shown or hidden and the
        // sign-in panel active before their heights are measured.
        FitHeight();
        SignalBus.Get<HamburgerMenuPopupOpenedSignal>().Invoke();
    }

    /// <summary>
    /// The opener's action is run here and not in the click handlers, so that it isn't missed when
    /// the menu is closed by other code.
    /// </summary>
    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        SignalBus.Get<SettingsPopUpStatusSignal>().Invoke(false);
        _menuArguments.onCompleteAction?.Invoke();
        base.Deactivate(closeScreenArguments);
        newAuthPanelView.Deinitialize();
    }

    public void OnExitClick()
    {
        Report("X");
        Close();
    }

    /// <summary>The settings also report when they close, so the opener of the menu is told twice.</summary>
    public void OnSettingsClick()
    {
        Report("settings");
        // Two statistics are sent for one press: Report names the place from which the menu was
        // opened, while this one names the menu itself as the way into the settings.
        _services?.Analytics.SendSettingsButtonClickedStat(SettingsScreenOpenButton.Location.HamburgerMenu);
        UIContainer.Instance?.screenManager?.OpenScreen(
            SettingsPopUpV3.ScreenName,
            new SettingsScreenArguments(SettingsScreenOpenButton.Location.HamburgerMenu, _menuArguments.onCompleteAction));
        Close();
    }

    /// <summary>
    /// When the offline service refuses, the menu stays open and nothing is opened. The menu's own
    /// arguments are passed on, so the invitation knows the same location and action.
    /// </summary>
    public void OnInviteFriendsClick()
    {
        if (_services?.Offline.RefuseOffline() == true)
            return;
        _services?.Settings.OpenInviteFriends(_menuArguments);
        Close();
    }

    /// <summary>
    /// The work goes on after the click has returned: OpenPartner waits for the invitation and
    /// closes the menu by itself.
    /// </summary>
    public void OnPartnersClick()
    {
        if (_services?.Offline.RefuseOffline() != true)
            OpenPartner().Forget();
    }

    public void OnEditCredentialsClick()
    {
        // Read once before the popup opens, because the player may enter credentials there. The
        // popup and the statistic below thus get the same answer, and only an edit of existing
        // credentials is counted.
        var isEntered = _services?.Credentials.IsEntered() == true;
        UIContainer.Instance?.screenManager?.OpenScreen(
            EnterCredentialsPopUp.ScreenName, new EnterCredentialsPopUpArguments(onCompleteAction: null, isEntered, onClosedAction: null));
        if (isEntered)
            LiveEventStatSender.SendOnEditIconButtonClickedStat();
        Report("Edit Profile");
        Close();
    }

    private static SceneObject Entry(string icon, string text, SceneObject end, Action click) =>
        QuietRow(icon, Label(text, LargeInk, 520, align: -1), end, click);

    /// <summary>
    /// The menu waits for the invitation to open and for 0.3 seconds more, and only then closes.
    /// Without services there is nothing to open and it closes after the pause.
    /// </summary>
    private async Task OpenPartner()
    {
        if (_services is { } services)
            await services.Settings.OpenInvitePartner(_menuArguments);
        await Nelvora.Engine.Hosting.Wait.Seconds(PartnerNeeds);
        Close();
    }

    private void OnSignedInOrOut(AuthReportArgs report) => ShowAvatar();

    /// <summary>After a sign-in, fewer offers may be left.</summary>
    private void FitHeight() =>
        Placing.RectOf(PopUpContainer!).SizeDelta = new(
            PopupWidth, Above + Placing.RectOf(Fit(_entries)).SizeDelta.Y + newAuthPanelView.ShownHeight + 110);

    /// <summary>
    /// Called on activation and after each sign-in or sign-out, since either can change who is
    /// shown.
    /// </summary>
    private void ShowAvatar()
    {
        if (_services?.Credentials is { } player)
            _player.Show(player);
    }

    /// <summary>
    /// The location is that of the current opening, so _menuArguments has to be set before the
    /// first report.
    /// </summary>
    private void Report(string button) => _services?.Analytics.SendInsideSettingsButtonClickedStat(_menuArguments.location, button);
}
