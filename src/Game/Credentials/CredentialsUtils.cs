using Nelvora.Game.Presentation.Localization;

namespace Modules.LiveEvent.Scripts;

/// <summary>The icons that every player can choose from.</summary>
public static class CredentialsUtils
{
    /// <summary>Their pictures stand in avatars.json.</summary>
    public static readonly IReadOnlyList<int> DefaultIconList = [.. Enumerable.Range(0, 12)];
    public static readonly IReadOnlySet<int> DefaultIcons = GetDefaultIcons();

    public static bool IsItDefaultIcon(int id) => DefaultIcons.Contains(id);
    public static HashSet<int> GetDefaultIcons() => [.. DefaultIconList];
    public static int ReplaceIconIdWithDefault(int id) => DefaultIconList[id % DefaultIconList.Count];

    /// <summary>Not from the game's shared numbers: a level must not depend on it.</summary>
    public static int RandomizeIconId() => DefaultIconList[new Random().Next(DefaultIconList.Count)];

    public static string GetPlayerUsername() => NameOrYou(LiveEventCredentialsData.Instance.model.name);

    public static string NameOrYou(string? name) => name is { Length: > 0 } ? name : LocalizationUtil.GetTranslationOrDefault("NELVO_MASTERS_LEADERBOARD_YOU", "You");
}
