/*
 * Opens the game's own popups and pages one by one, each with arguments made up for it. Most
 * samples only pass a new screen and its arguments to Open. Some first set shared state that the
 * screen reads, such as progress, lives or a service, and this has to happen before Open. Others
 * change the screen after it is open, through TurnOnceOpen, which waits a few frames while the
 * method already returns its scene object. PlayerData and LifeSystemData are changed directly, not
 * on a copy.
 */
using Core.EconomyNS;
using Data.DataBaseNS;
using Levels;
using Modules.LiveEvent.Scripts;
using Modules.NelvoMaster.Scripts.Service;
using Modules.OnlineOnlyMode.Service;
using Modules.RemoteGift.Scripts;
using Modules.UI.AssetManagement.Scripts;
using Modules.UI.Settings.Scripts;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Views;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Economy;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Lives;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Lobby.NoLives;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Lobby.Samples;
using Nelvora.Game.Notices;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Replication;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Popups.Updates;
using Nelvora.Game.Screens.Samples;
using UI.PopUpNs;
using UI.ScreenNS;
using UI.ScreenNS.SettingsNs;
using static Nelvora.Game.Presentation.Theme.Pieces;
using static Nelvora.Game.Screens.Samples.SampleOpening;

namespace Nelvora.Game.Gallery;

/// <summary>Samples of screens that are shown alone, with their arguments.</summary>
internal static class ScreenSamples
{
    [Sample("errorPopup")]
    public static SceneObject Error() =>
        Open(new GeneralErrorPopUp(), new GenericErrorPopUpArguments(onCompleteAction: null, SomethingWentWrongPopUpType.PlayButton));
    [Sample("failedToLoad")] public static SceneObject Failed() => Open(new FailedToLoadPopup(), new ScreenArguments());

    [Sample("playedElsewhere")] public static SceneObject PlayedElsewhere() => Open(new PlayedElsewherePopup(), new ScreenArguments());
    [Sample("fullDisk")] public static SceneObject FullDisk() => Open(new FullDiskPopup(), new ScreenArguments());

    [Sample("noLives")]
    public static SceneObject NoLives()
    {
        // The order counts: passed time is claimed first, then the count is read and exactly that
        // many lives are taken. With three lives left, three go. Reading the count before the
        // claim could miss lives that the claim adds.
        LifeSystemData.ClaimPassedTime();
        LifeSystemData.LooseLife(LifeSystemData.CurrentLifeCount);
        // One object fills both of the last two parameters, as it implements both interfaces.
        var never = new NeverRevived();
        // Registered before the popup is created, so that the popup can find prices from its first
        // moment.
        ServiceLocator.Add<IPriceService>(
            new PriceService(new LevelBasedEconomyDataSaveLoad(), new PlayerProgress(), new DefaultConfig(), never, never));
        return Open(new NoLifesleftPopupScreen(), new NoLivesLeftPopupScreenArguments(isOutOfLives: true))
            .Add(new SceneObject("Economy").With(new EconomyManager()));
    }

    [Sample("noConnection")] public static SceneObject NoConnection() => Open(new ConnectionLostPopup(), new ConnectionLostPopupScreenArguments());
    [Sample("noInternet")]
    public static SceneObject NoInternet() => Open(new NoInternetConnectionPopUp(), new NoInternetConnectionPopUpScreenArguments(null));
    [Sample("update")] public static SceneObject Update() => Open(new LevelUpdatePopup(), new ScreenArguments());

    [Sample("settings")]
    public static SceneObject Settings() =>
        Open(new SettingsPopUpLifeSystem(), new SettingsScreenArguments(SettingsScreenOpenButton.Location.Lobby, onCompleteAction: null));
    [Sample("settingsLanguages")] public static SceneObject Languages() => SettingsPage(static settings => settings.OpenLanguages());

    [Sample("settingsAccount")]
    public static SceneObject Account() => SettingsPage(static settings =>
    {
        // The account page is opened first, because the two lookups below expect its parts among
        // the children and don't ask for inactive ones.
        settings.OpenAccount();
        settings.SceneObject.GetInChildren<SocialUIController>()!.ActivateLoginVisual();
        settings.SceneObject.GetInChildren<PlayerStage>()!.Show(CredentialsUtils.NameOrYou(null), 0, photo: null, 0);
    });

    [Sample("settingsLegal")] public static SceneObject Legal() => SettingsPage(static settings => settings.OpenLegal());

    [Sample("menu")]
    public static SceneObject Menu()
    {
        var menu = new HamburgerMenuPopup();
        // The menu is filled before it is opened, so the search has to include inactive objects.
        menu.SceneObject.GetInChildren<PlayerStage>(includeInactive: true)!.Show("Mimi", 3, photo: null, 0);
        return Open(menu, new SettingsScreenArguments(SettingsScreenOpenButton.Location.Lobby, onCompleteAction: null));
    }

    [Sample("privacyPreferences")] public static SceneObject Privacy() => Open(new PrivacyPreferencesPopUp(), new ScreenArguments());
    [Sample("signOut")]
    public static SceneObject SignOut() =>
        Open(
            new LogOutAreYouSurePopUp(),
            new LogOutAreYouSurePopUpScreenArguments(LogOutAreYouSurePopUpScreenArguments.LoginType.Facebook, socialUIController: null));
    [Sample("settingsInLevel")]
    public static SceneObject InLevel() =>
        Open(new SettingsPopupInLevel(), new SettingsScreenArguments(SettingsScreenOpenButton.Location.NormalInGame, onCompleteAction: null));

    [Sample("remoteGift")] public static SceneObject RemoteGift() => Open(new RemoteGiftPopUp(), new RemoteGiftPopUpArguments());

    /// <summary>
    /// The named argument picks the private overload with a parameter; without it the method would
    /// call itself.
    /// </summary>
    [Sample("preLevel")] public static SceneObject PreLevel() => PreLevel(isLost: false);
    [Sample("preLevelLost")] public static SceneObject PreLevelLost() => PreLevel(isLost: true);

    /// <summary>
    /// Both variants differ only in isLost. The example is requested before Open is called, which
    /// works because TurnOnceOpen waits three frames before it touches the popup. The 105 seconds
    /// are 1 minute 45.
    /// </summary>
    private static SceneObject PreLevel(bool isLost)
    {
        var popup = new PreBoosterPopUp();
        PlayerData.Progress = 11;
        TurnOnceOpen(() => popup.ShowExample(TimeSpan.FromSeconds(105), isLost)).Forget();
        return Open(popup, new PreBoosterPopUpArguments(GameState.NORMALSEQUENCE, ButtonLocation.Other, isFromContinue: false, GameState.LOBBY));
    }

    [Sample("lobbyPage")] public static SceneObject LobbyPage() => LobbyPage(left: 3, right: 2);

    /// <summary>All that there may be at the same time.</summary>
    [Sample("lobbyPageFull")] public static SceneObject FullLobbyPage() => LobbyPage(left: 7, right: 6);

    /// <summary>
    /// Prepares the island, the service that hands it out and the progress, then opens the lobby
    /// above a sky and a page strip. The example contents and the side icons, as many as left and
    /// right say, come only once the lobby is open.
    /// </summary>
    private static SceneObject LobbyPage(int left, int right)
    {
        var lobby = new LobbyScreenLifeSystem();
        var area = AreaScenery.Complete(AreaScenery.Garden());
        // Has to be bound before Open, so that a lobby that asks for its background gets this
        // area.
        GameHost.Current.Part<ShownAlone>().Services.BindInstance<IContentBlockBackgroundController>(new ExampleArea(area));
        PlayerData.Progress = 127;
        TurnOnceOpen(() =>
        {
            lobby.ShowExample();
            SampleIcons.Fill(lobby.SceneObject, left, right);
        }).Forget();
        var behind = Group(0, 0, AreaSky(IslandLook.Garden), new PageStrip()).Fill();
        // The class needs its namespace in front, because the plain name LobbyPage means the
        // methods here.
        return InLobby(Open(lobby, new ScreenArguments(), behind).Add(Gallery.LobbyPage.Streak()), place: 2);
    }

    /// <summary>Shows how the last level of an area completes the island.</summary>
    [Sample("areaLights")]
    public static SceneObject LastGain()
    {
        // LobbyPage has already started its own wait of three frames, and the one below starts
        // after it.
        var lobby = LobbyPage();
        TurnOnceOpen(() =>
        {
            var area = lobby.GetInChildren<ContentBlockBackgroundView>()!;
            // With the progress of 127 that LobbyPage sets, this is the step from 126 to 127. The
            // gain that carries the lights is then marked as missing, so that Grow has it to add.
            // Find gives null if no gain has lights, and the line below would then throw.
            area.Levels = (PlayerData.Progress - 1, PlayerData.Progress);
            area.Island.GetAllInChildren<AreaGain>().Find(static gain => gain.Lights != null)!.IsThere = false;
            area.Grow().Forget();
        }).Forget();
        return lobby;
    }

    /// <summary>
    /// Opens the settings at their first page and returns at once; turn gets the same settings
    /// object a few frames later and moves on to the wanted page.
    /// </summary>
    private static SceneObject SettingsPage(Action<SettingsPopUpBase> turn)
    {
        var settings = new SettingsPopUpLifeSystem();
        var opened = Open(settings, new SettingsScreenArguments(SettingsScreenOpenButton.Location.Lobby, onCompleteAction: null));
        TurnOnceOpen(() => turn(settings)).Forget();
        return opened;
    }

    /// <summary>
    /// Returns to the caller at the first await, so it may be called before or after Open in the
    /// same method. The turn runs once, three frames on.
    /// </summary>
    private static async Task TurnOnceOpen(Action turn)
    {
        await Wait.Frames(3);
        turn();
    }

    /// <summary>
    /// Hands out the view that already sits on the given object, as a finished task, so nothing is
    /// loaded and there is nothing to cancel.
    /// </summary>
    private sealed class ExampleArea(SceneObject area) : IContentBlockBackgroundController
    {
        public IContentBlockRTLAnimationView? RTLAnimationView => null;
        public Task<ContentBlockBackgroundView> LoadBackgroundView(CancellationToken cancellation) =>
            Task.FromResult(area.Get<ContentBlockBackgroundView>()!);
    }

    /// <summary>
    /// Answers as for a player who has used no revive and no undo, which keeps such use out of the
    /// prices.
    /// </summary>
    private sealed class NeverRevived : IPlayOnByVideo, IPlayOnUsage
    {
        public bool ShouldDecreaseOneRevive => false;
        public int GetPlayOnTotalUsage() => 0;
        public int GetPlayOnOutOfTimeUsage() => 0;
        public int GetPlayOnBombUsage() => 0;
        public int GetSuperUndoUsage() => 0;
    }
}
