/*
 * Runs the lobby settings from opening to closing. Activate announces the opening, fills the rows
 * from GameSettingsService and the current language, and ends on the main list; Deactivate
 * announces the closing and calls the action that the opener passed along. Most row handlers only
 * hand SettingsScreenArguments on to the service. Opening the privacy preferences takes time, so
 * leaving through OnExitButtonDown cancels it.
 */
using Modules.UI.Settings.Scripts;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Nelvora.Game.Settings;
using UI.ScreenNS.SettingsNs;

namespace UI.ScreenNS;

/// <summary>The settings in the lobby: one list, of which some rows lead on to another.</summary>
public partial class SettingsPopUpBase : SettingsPopUp, IClosedByBackKey
{
    /// <summary>
    /// Set while the privacy preferences are being opened, otherwise null. It is cleared before its
    /// token source is disposed, so leaving later doesn't cancel a disposed source.
    /// </summary>
    private Action? _cancelPrivacyPreferences;

    public override string GetName() => "SettingsPopUpBase";

    /// <summary>The name of this place in reports.</summary>
    protected virtual string PlayerIdSource => "Home";

    public override void Activate(ScreenArguments? screenArguments)
    {
        SignalBus.Get<SettingsPopUpStatusSignal>().Invoke(true);
        base.Activate(screenArguments);
        ShowSettings(screenArguments);
        notificationsSection.Active = GameSettingsService.IsNotificationsEnabled;
        privacyPreferences.Active = GameSettingsService.IsPrivacyPreferencesEnabled;
        notificationsButton.Activate(GameSettingsService.IsNotificationsOn);
        playerIdDisplayer.Activate("settings_panel", PlayerIdSource, includeTitle: true);
        _language.SetNonLocalizedText(LanguageChoice.NameOf(LocalizationManager.CurrentLanguageCode));
        privacyPreferencesButton.Interactable = true;
        ShowAccount();
        // Comes last, because it measures the list after the optional rows were switched on or
        // off. It also brings back the main list if the popup was closed on another page.
        ShowPage(_main);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        SignalBus.Get<SettingsPopUpStatusSignal>().Invoke(false);
        // For settings opened by SettingsScreenOpenButton, this raises SettingsPopupClosedSignal.
        SettingsScreenArguments.onCompleteAction?.Invoke();
        base.Deactivate(closeScreenArguments);
        socialUiController.Deinitialize();
    }

    public override void OnExitButtonDown()
    {
        _cancelPrivacyPreferences?.Invoke();
        base.OnExitButtonDown();
    }

    /// <summary>
    /// The switch isn't moved here; the service receives SmoothActivate as a callback. The row and
    /// the switch both lead to this method.
    /// </summary>
    public void OnNotificationsButtonDown() => GameSettingsService.ToggleNotifications(SettingsScreenArguments, notificationsButton.SmoothActivate);
    public void OnPrivacyPolicyButtonDown() => GameSettingsService.OpenPrivacyPolicy(SettingsScreenArguments);
    public void OnTermsAndConditionsButtonDown() => GameSettingsService.OpenTermsAndConditions(SettingsScreenArguments);
    public void OnDeleteAccountButtonDown() => GameSettingsService.DeleteAccount(SettingsScreenArguments);

    /// <summary>If the player leaves the settings meanwhile, the next popup doesn't open.</summary>
    public async Task OnPrivacyPreferencesButtonDown()
    {
        // A second tap while the first is still waiting ends here.
        if (!privacyPreferencesButton.Interactable)
            return;
        using var attempt = new CancellationTokenSource();
        _cancelPrivacyPreferences = attempt.Cancel;
        privacyPreferencesButton.Interactable = false;
        // The finally block also runs after a cancellation or a failure, so the row becomes usable
        // again; the exception itself passes on to the caller.
        try
        {
            await GameSettingsService.OpenPrivacyPreferences(attempt.Token);
        }
        finally
        {
            privacyPreferencesButton.Interactable = true;
            _cancelPrivacyPreferences = null;
        }
    }

    /// <summary>Another language must appear on all screens at once, so the game restarts.</summary>
    private void ChooseLanguage(string code)
    {
        // Closes in every case, so choosing the present language only closes the settings. Another
        // one is kept before the restart, which has to start with it.
        OnExitButtonDown();
        if (code == LocalizationManager.CurrentLanguageCode)
            return;
        LanguageChoice.Keep(code);
        new RestartGameCommand("language").Execute();
    }
}
