/*
 * Asks for confirmation before a sign-out and then forgets the accounts. SocialUIController opens
 * the popup by its ScreenName, with arguments that carry the login type and the controller itself.
 * Activate keeps them and picks the warning; LogOut clears the stored ids, signs out of Facebook,
 * has the controller show its sign-in state and closes the popup.
 */
using Modules.SocialLogin.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.SettingsNs;

public sealed class LogOutAreYouSurePopUpScreenArguments(
    LogOutAreYouSurePopUpScreenArguments.LoginType loginType, SocialUIController? socialUIController)
    : ScreenArguments
{
    public enum LoginType { Apple = 0, Facebook = 1 }

    public LoginType loginType { get; } = loginType;

    /// <summary>Afterwards, shows that the player is signed out.</summary>
    public SocialUIController? socialUIController { get; } = socialUIController;
}

/// <summary>Asks once more before the player is signed out.</summary>
public sealed class LogOutAreYouSurePopUp : PopUp
{
    public const string ScreenName = "LogOutAreYouSurePopUp";

    private readonly LocalizedText reasonText;
    private LogOutAreYouSurePopUpScreenArguments? logOutAreYouSurePopUpScreenArguments;

    [Template(ScreenName)]
    public LogOutAreYouSurePopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Notice("Sign out", Close, [Leaving("cat")],
                reasonText = Label("", LargeInk, NoticeWords, lines: 4).Top(NoticeTop),
                Button("Sign out", LogOut, Red).Bottom(NoticeButton)))
            .With(this);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Arguments are required: another type fails at this cast, and null fails at the next
        // step, where loginType is read.
        logOutAreYouSurePopUpScreenArguments = (LogOutAreYouSurePopUpScreenArguments)screenArguments!;
        // Any type but Apple gets the Facebook warning, so a new LoginType needs its own case
        // here.
        var warning = logOutAreYouSurePopUpScreenArguments.loginType == LogOutAreYouSurePopUpScreenArguments.LoginType.Apple
            ? "SIGN_OUT_APPLE" : "SIGN_OUT_FACEBOOK";
        reasonText.SetLocalization(warning, warning);
    }

    private void LogOut()
    {
        // Both ids are emptied whatever loginType says, because that only chooses the wording.
        SocialLoginData.FacebookId = "";
        SocialLoginData.AppleId = "";
        FacebookLoginController.Instance?.Logout();
        logOutAreYouSurePopUpScreenArguments?.socialUIController?.ActivateLoginVisual();
        Close();
    }
}
