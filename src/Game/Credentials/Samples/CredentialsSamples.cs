using FeatureToggles.Runtime;
using Modules.DavereVuvuvevido.Tournament.Scripts.UI;
using Modules.LiveEvent.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Outside.SignIn;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Login;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Credentials.Samples;

/// <summary>Signing in and the player's profile, with nothing behind them.</summary>
internal static class CredentialsSamples
{
    [Sample("profile")]
    public static SceneObject Profile()
    {
        var account = Prepare();
        ServiceLocator.Get<IPlayerCredentialsService>()!.UpdateCredentials("Mimi", 3);
        return SampleOpening.Open(new EnterCredentialsPopUp(), new EnterCredentialsPopUpArguments(null, true, null)).With(account);
    }

    [Sample("profileForAnEvent")]
    public static SceneObject ProfileForAnEvent() =>
        SampleOpening.Open(new EnterCredentialsPopUp(), new EnterCredentialsPopUpArguments(null, false, null) { IsForEvent = true }).With(Prepare());

    [Sample("signIn")]
    public static SceneObject SignIn()
    {
        var (account, panel) = (Prepare(), new AuthPanelView());
        return Screen(DaySky(), Popup("Sign in", 640, null, panel.At(0, -35)).At(0, 0)).With(account).With(new Opener(panel));
    }

    [Sample("signInWindow")] public static SceneObject Window() => SignInWindow.For("Facebook").Whole;

    internal static SampleAccount Prepare()
    {
        var (account, toggles) = (new SampleAccount(), new ConfigDefaultsService(new Container()));
        toggles.Init(new() { ["social_profile_enabled"] = true, ["edit_profile_fb_login"] = true }, null);
        var credentials = new PlayerCredentialsService(new LiveEventCredentialsDataSaveLoad(), toggles, account);
        ServiceLocator.Add<IAuthService>(account);
        ServiceLocator.Add<IConfigDefaultsService>(toggles);
        ServiceLocator.Add<IAssetManager>(AssetManager.OfShippedContent(new EditorLogger()));
        ServiceLocator.Add<IPlayerCredentialsService>(credentials);
        ServiceLocator.Add<IPlayerIconService>(new PlayerIconService(credentials));
        return account;
    }

    private sealed class Opener(AuthPanelView panel) : Component
    {
        protected override void OnStart()
        {
            panel.Initialize("settings");
            panel.Activate();
        }
    }
}
