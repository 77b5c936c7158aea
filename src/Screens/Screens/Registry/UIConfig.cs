/*
 * Holds templates that can stand in for the usual ones, and the prefabs for the lobby's
 * components. Lists start empty and single entries null, so whoever creates it sets only what
 * differs.
 */
namespace Nelvora.Game.Screens.Registry;

public enum NewLobbyComponents { CurrencyVisualizer, LobbyScreenLifeSystem }

public sealed record NewLobbyAdaptationArguments(NewLobbyComponents Component, string? Prefab);

/// <summary>Other templates for some screens, chosen by feature toggles.</summary>
public sealed class UIConfig
{
    /// <summary>The template of the daily levels' older page.</summary>
    public const string OlderDailyPage = "DailyQuestMonthPage";

    public List<UIDataModel> UIObjects { get; init; } = [];
    public List<UIDataModel> UIObjectsRevamp { get; init; } = [];
    public List<UIDataModel> UIOldDailyPuzzle { get; init; } = [];
    public List<UIDataModel> UINewDailyPuzzle { get; init; } = [];
    public UIDataModel? UIPlayScreenGoal { get; init; }
    public UIDataModel? UISettingsInLevelGoal { get; init; }
    public UIDataModel? UIDailyQuestScreenGoal { get; init; }
    public UIDataModel? UIVorlandaScreenGoal { get; init; }
    public List<NewLobbyAdaptationArguments> OldLobby { get; init; } = [];
    public List<NewLobbyAdaptationArguments> NewLobbyAdaptation { get; init; } = [];

    /// <summary>
    /// Takes the first entry for the component from the list that newComponent selects. The result
    /// is null if there is no entry or if it has no prefab. With the lists from ScreenRegistry,
    /// CurrencyVisualizer gives "CurrencyPanel" either way.
    /// </summary>
    public string? GetNewLobbyPrefabByComponent(NewLobbyComponents component, bool newComponent) =>
        (newComponent ? NewLobbyAdaptation : OldLobby).Find(entry => entry.Component == component)?.Prefab;
}
