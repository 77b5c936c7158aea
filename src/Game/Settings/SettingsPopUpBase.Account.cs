using Modules.DavereVuvuvevido.Tournament.Scripts.UI;
using Modules.LiveEvent.Scripts;
using Modules.SocialLogin.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Game.Analytics;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Settings;

/// <summary>Who the player is to others, and by which account the progress is found again.</summary>
public partial class SettingsPopUpBase
{

    private static bool CanSignIn =>
        SocialLoginConfigData.Instance.model.enabled && ServiceLocator.Get<ConfigurationService>()?.ClientConfigData?.TokenBasedSocialLogin == true;

    public void OpenCredentialsPopup()
    {
        var isEntered = ServiceLocator.Get<IPlayerCredentialsService>()?.IsEntered() == true;
        UIContainer.Instance?.screenManager?.OpenScreen(
            EnterCredentialsPopUp.ScreenName, new EnterCredentialsPopUpArguments(OnCredentialsUpdated, isEntered, null));
        if (isEntered)
            LiveEventStatSender.SendOnEditIconButtonClickedStat();
        ServiceLocator.Get<IAppCycleAnalyticsService>()?.SendInsideSettingsButtonClickedStat(SettingsScreenArguments.location, "Edit Profile");
    }

    private void ShowAccount()
    {
        _signIn.Initialize("settings");
        _signIn.SceneObject.Active = CanSignIn;
        _signIn.Activate();
        OnCredentialsUpdated();
        FitHeight();
        ListenWhileOpen<AuthButtonCompletedSignal>(OnSignedInOrOut);
    }

    private void OnSignedInOrOut(AuthProviders provider, bool isSuccess)
    {
        OnCredentialsUpdated();
        FitHeight();
    }

    private void OnCredentialsUpdated()
    {
        if (ServiceLocator.Get<IPlayerCredentialsService>()?.IsEntered() == true)
            _profile.SetLocalization("EDIT_PROFILE", "Edit profile");
        else
            _profile.SetLocalization("CREDENTIALS_CREATE_PROFILE", "Create profile");
    }

    private void FitHeight() => Placing.RectOf(PopUpContainer!).SizeDelta = new(PopupWidth, HeightWithoutSignIn + (CanSignIn ? _signIn.ShownHeight : 0));
}
