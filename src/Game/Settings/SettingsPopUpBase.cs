using Nelvora.Core.Signals;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Settings;

/// <summary>The settings in the lobby.</summary>
public partial class SettingsPopUpBase : SettingsPopUp
{
    private string _languageCode = "";

    public override string GetName() => "SettingsPopUpBase";

    public override void Activate(ScreenArguments? screenArguments)
    {
        SignalBus.Get<SettingsPopUpStatusSignal>().Invoke(true);
        base.Activate(screenArguments);
        ShowSettings(screenArguments);
        vibrationSection.Active = GameSettingsService?.IsVibrationEnabled != false;
        notificationsSection.Active = GameSettingsService?.IsNotificationsEnabled == true && !vibrationSection.Active;
        notificationsButton.Activate(GameSettingsService?.IsNotificationsOn == true);
        playerIdDisplayer.Activate("settings_panel", "Home", includeTitle: true);
        ShowLanguage(LocalizationManager.CurrentLanguageCode);
        ShowAccount();
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        SignalBus.Get<SettingsPopUpStatusSignal>().Invoke(false);
        _signIn.Deinitialize();
        SettingsScreenArguments.onCompleteAction?.Invoke();
        base.Deactivate(closeScreenArguments);
    }

    /// <summary>Another language must be on every screen at once: the game begins anew.</summary>
    public override void OnExitButtonDown()
    {
        base.OnExitButtonDown();
        if (_languageCode == LocalizationManager.CurrentLanguageCode)
            return;
        LanguageChoice.Keep(_languageCode);
        new RestartGameCommand("language").Execute();
    }

    public void OnNotificationsButtonDown() => GameSettingsService?.ToggleNotifications(SettingsScreenArguments, notificationsButton.SmoothActivate);
    public void OnPrivacyPolicyButtonDown() => GameSettingsService?.OpenPrivacyPolicy(SettingsScreenArguments);
    public void OnTermsAndConditionsButtonDown() => GameSettingsService?.OpenTermsAndConditions(SettingsScreenArguments);
    public void OnDeleteAccountButtonDown() => GameSettingsService?.DeleteAccount(SettingsScreenArguments);

    private void ChooseLanguage(int step) => ShowLanguage(LanguageChoice.Next(_languageCode, step));
    private void ShowLanguage(string code) => _language.SetNonLocalizedText(LanguageChoice.NameOf(_languageCode = code));
}
