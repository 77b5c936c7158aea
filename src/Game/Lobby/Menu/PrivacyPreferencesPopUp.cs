/*
 * Keeps the player's choice in _acceptAll while the popup is open and stores it only on leaving.
 * Activation first brings the consent service in line with the stored flag, then copies that flag,
 * inverted, to the switch. Commit does the reverse: it stores a changed choice, asks for
 * replication to the backend and tells the service.
 */
using Data.DataBaseNS;
using Modules.Core.Scripts.Stats;
using Nelvora.Engine.Views;
using Nelvora.Game.Replication;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using Nelvora.Game.Settings;
using Nelvora.Game.Settings.Consent;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Menu;

/// <summary>Lets the player decide whether outside services learn how the game is played. Only what holds on leaving is kept.</summary>
public sealed class PrivacyPreferencesPopUp : PopUp
{
    public const string ScreenName = "PrivacyPreferencesPopUp";

    private readonly SwitchButtonController optButton;
    private readonly SceneObject optInText, optOutText;
    private readonly Button acceptButton;
    /// <summary>
    /// _acceptAll is what the screen shows, which may differ from what is stored until Commit;
    /// _isOpen tells OnDestroy whether there is still a choice to keep.
    /// </summary>
    private bool _acceptAll, _isOpen;
    private IOneTrustService _oneTrustService = null!;
    private AppCycleAnalyticsService _analytics = null!;

    [Template(ScreenName)]
    public PrivacyPreferencesPopUp()
    {
        // The switch and the row around it share one handler, so a tap on either flips the choice.
        optButton = new("privacy choice", OnOptButtonDown);
        var policy = Label("", Ink, 820).SceneObject;
        policy.Add(new LinkPointer(policy.Get<Text>()!, "PRIVACY_LINK"));
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(Quiet, "Your data", 1300, OnExitButtonDown,
                Study(MeadowHeight, Carrying("owl", "shield", 280)),
                QuietList(QuietRow("shield", Label("Help make the game better", LargeInk, 500, align: -1, lines: 2), optButton, OnOptButtonDown))
                    .Top(470),
                Group(840, 300,
                    optInText = Label("PRIVACY_OPTED_IN", LargeInk, 820, lines: 4).At(0, 0).SceneObject,
                    optOutText = Label("PRIVACY_OPTED_OUT", LargeInk, 820, lines: 4).At(0, 0).SceneObject).Top(650),
                policy.Top(962),
                acceptButton = Button("OK", OnExitButtonDown).Bottom(64)))
            .With(this);
    }

    [Inject]
    public void Construct(IOneTrustService oneTrustService, AppCycleAnalyticsService analytics) =>
        (_oneTrustService, _analytics) = (oneTrustService, analytics);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(new ScreenArguments());
        // An earlier visit that changed the choice left the button disabled, and the same popup
        // may be shown again.
        acceptButton.Interactable = true;
        // If the service's consent differs from the one stored here, the stored one counts.
        if (_oneTrustService.GetStatus() == PlayerData.CCPAToggleDisabled)
            ApplyChoice();
        _acceptAll = !PlayerData.CCPAToggleDisabled;
        _isOpen = true;
        optButton.Activate(_acceptAll);
        ShowChoice();
        _analytics.SendPrivacyPreferencesPopUpOpened(_acceptAll);
    }

    public void OnOptButtonDown()
    {
        _acceptAll = !_acceptAll;
        ShowChoice();
    }

    public void OnExitButtonDown()
    {
        Commit();
        // Cleared once the choice is committed, so that destroying the closed popup doesn't write
        // it a second time.
        _isOpen = false;
        _analytics.SendPrivacyPreferencesPopUpClosed(_acceptAll);
        Close();
    }

    /// <summary>
    /// Being destroyed while open counts as leaving: the choice is kept, though no closing event is
    /// sent.
    /// </summary>
    protected override void OnDestroy()
    {
        // Once it is closed, the choice may have changed elsewhere.
        if (_isOpen)
            Commit();
        base.OnDestroy();
    }

    private void ShowChoice()
    {
        optButton.SmoothActivate(_acceptAll);
        optInText.Active = _acceptAll;
        optOutText.Active = !_acceptAll;
    }

    private void Commit()
    {
        // The two flags have opposite senses. Stored false and a switch that is on give false ==
        // false, so nothing has changed; switching it off gives false == true, and the new choice
        // is stored.
        if (PlayerData.CCPAToggleDisabled == !_acceptAll)
            return;
        acceptButton.Interactable = false;
        // Stored before the next two steps, because ApplyChoice reads this flag and not
        // _acceptAll.
        PlayerData.CCPAToggleDisabled = !_acceptAll;
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
        ApplyChoice();
    }

    private void ApplyChoice()
    {
        if (PlayerData.CCPAToggleDisabled)
            _oneTrustService.RejectAll();
        else
            _oneTrustService.AcceptAll();
    }
}
