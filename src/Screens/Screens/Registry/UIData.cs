/*
 * Builds the lookup tables by which screens are found, loaded and ordered. CreateDictionary picks
 * template variants by feature toggles, writes them into the entries of uiDataModels and then
 * indexes those entries by name, position and state. UILoader reads the results, above all
 * prefabDictionary, so CreateDictionary has to run before a screen is loaded. Screen names must be
 * unique within a list, because a duplicate makes the indexing throw.
 */
using FeatureToggles.Runtime;

namespace Nelvora.Game.Screens.Registry;

/// <summary>The registry: every named screen, with its template and where it belongs.</summary>
public sealed class UIData
{
    public UIConfig uiConfig { get; init; } = new();
    public List<UIDataModel> uiDataModels { get; init; } = [];
    public List<UIDataModel> asyncUiDataModels { get; init; } = [];
    public List<NavigationMenuItemModel> navigationMenuItemModels { get; init; } = [];

    /// <summary>The screen that carries the navigation bar.</summary>
    public string menuScreen { get; init; } = "";
    public string? curtainManagerPrefab { get; init; }
    public string? warningNotificationManagerPrefab { get; init; }
    public string? currencyVisualizerContainer { get; set; }

    /// <summary>
    /// CreateDictionary puts new objects in place of these dictionaries instead of clearing them.
    /// Read them through this class, since a kept reference would still show the old content.
    /// </summary>
    public Dictionary<string, UIDataModel> screenDictionary { get; private set; } = [];
    public Dictionary<string, UIDataModel> asyncScreenDictionary { get; private set; } = [];
    public Dictionary<string, string?> prefabDictionary { get; private set; } = [];
    public Dictionary<string, int> orderDictionary { get; private set; } = [];
    public Dictionary<UIState, List<UIDataModel>> uiStateDictionary { get; private set; } = [];

    public void CreateDictionary(IConfigDefaultsService configDefaultsService)
    {
        screenDictionary = [];
        prefabDictionary = [];
        orderDictionary = [];
        uiStateDictionary = [];
        var board = configDefaultsService.GetToggle("new_board_ui") ? uiConfig.UIObjectsRevamp : uiConfig.UIObjects;
        var puzzle = configDefaultsService.GetToggle("new_daily_puzzle") ? uiConfig.UINewDailyPuzzle : uiConfig.UIOldDailyPuzzle;
        // Has to come before the loop: Add copies uiPrefab into prefabDictionary, so a lobby
        // template set later would not get there.
        SwitchToNewLobbyAdaptationPrefabs(configDefaultsService.GetToggle("new_lobby"));
        for (var i = 0; i < uiDataModels.Count; i++)
        {
            TakeVariant(uiDataModels[i], board);
            TakeVariant(uiDataModels[i], puzzle);
            Add(uiDataModels[i], i);
        }
        asyncScreenDictionary = asyncUiDataModels.ToDictionary(entry => entry.screenName);
    }

    /// <summary>
    /// Throws if uiDataModels has no entry named LobbyScreenLifeSystem, so even a small registry
    /// needs one.
    /// </summary>
    public void SwitchToNewLobbyAdaptationPrefabs(bool newLobby)
    {
        currencyVisualizerContainer = uiConfig.GetNewLobbyPrefabByComponent(NewLobbyComponents.CurrencyVisualizer, newLobby);
        uiDataModels.First(entry => entry.screenName == nameof(NewLobbyComponents.LobbyScreenLifeSystem)).uiPrefab =
            uiConfig.GetNewLobbyPrefabByComponent(NewLobbyComponents.LobbyScreenLifeSystem, newLobby);
    }

    /// <summary>If several variants name the screen, the last one is used.</summary>
    private static void TakeVariant(UIDataModel entry, List<UIDataModel> variants)
    {
        foreach (var variant in variants)
        {
            if (variant.screenName == entry.screenName && variant.uiPrefab != null)
                entry.uiPrefab = variant.uiPrefab;
        }
    }

    private void Add(UIDataModel entry, int position)
    {
        // The order is the index in uiDataModels: the third entry gets 2. Moving an entry in the
        // list changes its order.
        orderDictionary.Add(entry.screenName, position);
        screenDictionary.Add(entry.screenName, entry);
        prefabDictionary.Add(entry.screenName, entry.uiPrefab);
        if (!uiStateDictionary.TryGetValue(entry.uiState, out var sameState))
            uiStateDictionary.Add(entry.uiState, sameState = []);
        sameState.Add(entry);
        // A goal's template replaces the one in prefabDictionary but leaves entry.uiPrefab as it
        // was. Code that creates screens must therefore take the template from the dictionary.
        foreach (var goal in (UIDataModel?[])[
            uiConfig.UIPlayScreenGoal, uiConfig.UISettingsInLevelGoal, uiConfig.UIDailyQuestScreenGoal, uiConfig.UIVorlandaScreenGoal])
        {
            if (goal?.screenName == entry.screenName && goal.uiPrefab != null)
                prefabDictionary[entry.screenName] = goal.uiPrefab;
        }
    }
}
