/*
 * Puts together the UIData that describes the game's screens. FindScreens goes through the
 * templates of the classes that derive from Screen, and Entry turns each into a model, using the
 * class's ScreenPlaceAttribute. Create divides the models by whether they are addressable and adds
 * the navigation pages, the menu and the lobby's parts. Screens are matched by name throughout, so
 * a name here must equal the template's address.
 */
using System.Reflection;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Screens.Registry;

/// <summary>Every named screen of the game: the screens that have a template, which goes by the same name.</summary>
public static class ScreenRegistry
{
    /// <summary>From left to right. The navigation bar needs the main page at the third place, and the daily puzzle at the fourth.</summary>
    private static readonly NavigationMenuItemModel[] Pages =
    [
        new() { screenName = "CollectionScreen", prefab = "CollectionTab" },
        new() { screenName = "AlbumScreen", prefab = "AlbumTab" },
        new() { screenName = ScreenManager.LobbyScreen, prefab = "HomeTab" },
        new() { screenName = DailyPage, prefab = "DailyPuzzleTab" },
        new() { screenName = "NelvoMasterLeaderBoardScreen", prefab = "LeagueTab" },
    ];

    /// <summary>
    /// DailyPage stands both in Pages and in the older daily puzzle's entry, which gives the same
    /// screen name another template.
    /// </summary>
    private const string Menu = "MenuScreen", DailyPage = "DailyQuestLobbyScreen";

    public static UIData Create()
    {
        // A lookup gives an empty sequence for a key that it lacks, so either list may simply be
        // empty.
        var screens = FindScreens().ToLookup(static screen => screen.IsAddressable);
        return new()
        {
            uiDataModels = [.. screens[false]],
            asyncUiDataModels = [.. screens[true]],
            navigationMenuItemModels = [.. Pages],
            menuScreen = Menu,
            curtainManagerPrefab = "Curtain",
            warningNotificationManagerPrefab = "WarningNotificationManager",
            uiConfig = new UIConfig
            {
                OldLobby = Lobby(),
                NewLobbyAdaptation = Lobby(),
                UIOldDailyPuzzle = [new() { screenName = DailyPage, uiPrefab = UIConfig.OlderDailyPage }],
            },
        };
    }

    /// <summary>
    /// Makes a new list at each call, so the old and the new lobby don't share one, though their
    /// entries are equal for now.
    /// </summary>
    private static List<NewLobbyAdaptationArguments> Lobby() =>
    [
        new(NewLobbyComponents.CurrencyVisualizer, "CurrencyPanel"),
        new(NewLobbyComponents.LobbyScreenLifeSystem, ScreenManager.LobbyScreen),
    ];

    private static IEnumerable<UIDataModel> FindScreens()
    {
        // A class can have several templates. Each address becomes a screen of its own, and all of
        // them take their settings from the one attribute of the class.
        var templates = Templates.Of(typeof(Screen)).ToLookup(static template => template.Class, static template => template.Address);
        return from type in ReflectionUtility.InOrder(templates.Select(static own => own.Key))
               from address in templates[type]
               select Entry(address, type.GetCustomAttribute<ScreenPlaceAttribute>() ?? new());
    }

    /// <summary>
    /// The name serves as both screen name and prefab. The menu and the pages of the navigation bar
    /// are preloaded: DailyQuestLobbyScreen is, as it stands in Pages. A class without the
    /// attribute gets its defaults, so its screen has no addressable asset.
    /// </summary>
    private static UIDataModel Entry(string name, ScreenPlaceAttribute place) => new()
    {
        screenName = name,
        uiState = place.State,
        uiPrefab = name,
        preload = name == Menu || Array.Exists(Pages, page => page.screenName == name),
        isSystemPopup = place.IsSystemPopup,
        addressableAsset = place.IsAsset ? new AddressableAsset(name) : null,
    };
}
