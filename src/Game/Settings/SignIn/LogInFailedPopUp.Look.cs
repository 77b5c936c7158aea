/*
 * Builds the notice for a failed sign-in and fills in the reason. The constructor leaves the text
 * empty and the picture at "user"; ShowReason replaces both each time the popup is activated.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Login;
using UI.ScreenNS.SettingsNs;
using static Nelvora.Game.Presentation.Theme.Pieces;
using static UI.ScreenNS.SettingsNs.LoginFailScreenArguments;

namespace Modules.UI.Settings.Scripts;

public sealed partial class LogInFailedPopUp
{
    private readonly Image reasonImage;
    private readonly LocalizedText reasonText;

    [Template(ScreenName)]
    public LogInFailedPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Notice("Not signed in", Close, [Puzzled("cat", x: -110), reasonImage = Beside("user")],
                reasonText = Label("", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
                Button("Try again", TryAgain).Bottom(NoticeButton)))
            .With(this);

    [Sample("signInFailed")]
    public static SceneObject Sample() =>
        SampleOpening.Open(new LogInFailedPopUp(), new LoginFailScreenArguments(FailType.Normal, AuthProviders.Facebook));

    private void ShowReason(FailType failType, SocialLoginType type)
    {
        // A missing connection goes before the kind of account: Wifi gives the cloud and the same
        // advice whichever provider was tried.
        reasonImage.Sprite = Picture(failType == FailType.Wifi ? "cloudOff" : "user");
        // The inner switch has no default arm, so a new SocialLoginType needs its own text here;
        // an unmatched value throws.
        var reason = failType == FailType.Wifi ? "Connect to the internet and try again." : type switch
        {
            SocialLoginType.Facebook => "Facebook sign-in failed.",
            SocialLoginType.GooglePlay => "Google sign-in failed.",
            SocialLoginType.Apple => "Apple sign-in failed.",
        };
        reasonText.SetLocalization(reason, reason);
    }
}
