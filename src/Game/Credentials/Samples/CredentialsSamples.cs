/*
 * Builds the gallery scenes of the profile popup, the sign-in panel and the sign-in window. The
 * account behind the first two is a SampleAccount, which is also added to the scene so that it can
 * listen for the login and logout signals. Dependencies are handed over through Construct, before
 * a view is opened or activated. Both profile samples share one builder and differ only in
 * isInitializedCredentials.
 */
using FeatureToggles.Runtime;
using Modules.DavereVuvuvevido.Tournament.Scripts.UI;
using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Outside.SignIn;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Login;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Credentials.Samples;

/// <summary>Signing in and the player's profile, with nothing behind them.</summary>
internal static class CredentialsSamples
{
    [Sample("profile")]
    public static SceneObject Profile() => Profile(new(onCompleteAction: null, isInitializedCredentials: true, onClosedAction: null));

    [Sample("profileOfANewPlayer")]
    public static SceneObject ProfileOfANewPlayer() => Profile(new(onCompleteAction: null, isInitializedCredentials: false, onClosedAction: null));

    [Sample("signIn")]
    public static SceneObject SignIn()
    {
        var (account, panel) = (new SampleAccount(), new AuthPanelView());
        // The panel must get the same account that is added to the scene below, or its state and
        // the signals would belong to different accounts.
        panel.Construct(account);
        return Screen(
            DaySky(),
            Popup(Quiet, "Sign in", 1120, close: null, TreeHouse(MeadowHeight, Carrying("penguin", "key")), panel.At(0, -230)).At(0, 0))
            .With(account)
            .With(new Opener(panel));
    }

    [Sample("signInWindow")] public static SceneObject Window() => SignInWindow.For("Facebook").Whole;

    private static SceneObject Profile(EnterCredentialsPopUpArguments arguments)
    {
        var (account, toggles, popup) = (new SampleAccount(), new ConfigDefaultsService(new Container()), new EnterCredentialsPopUp());
        toggles.Init(new() { ["social_profile_enabled"] = true, ["edit_profile_fb_login"] = true }, gameplayDefaults: null);
        var credentials = new PlayerCredentialsService(new LiveEventCredentialsDataSaveLoad(), toggles, account);
        // Filled in before the popup is constructed and opened; the new player's sample leaves the
        // credentials service as it was created.
        if (arguments.isInitializedCredentials)
            credentials.UpdateCredentials("Mimi", 3);
        popup.Construct(credentials, new PlayerIconService(credentials), account, toggles, new AllNames());
        return SampleOpening.Open(popup, arguments).With(account);
    }

    /// <summary>
    /// Accepts every name and ignores the word list's address, so the popup can be tried without a
    /// configuration.
    /// </summary>
    private sealed class AllNames : IProfanityWordsProvider
    {
        public void InitializeConfig(string? url) { }
        public bool IsNameFollowingProfanityRules(string name) => true;
    }

    /// <summary>
    /// SignIn only assembles the scene; the panel is initialized and then activated when this
    /// component starts.
    /// </summary>
    private sealed class Opener(AuthPanelView panel) : Component
    {
        protected override void OnStart()
        {
            panel.Initialize("settings");
            panel.Activate();
        }
    }
}
