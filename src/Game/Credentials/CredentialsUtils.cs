using Nelvora.Game.Presentation.Localization;

namespace Modules.LiveEvent.Scripts;

/// <summary>The icons that every player can choose from.</summary>
public static class CredentialsUtils
{
    /// <summary>Their pictures are listed in avatars.json.</summary>
    public static readonly IReadOnlyList<int> DefaultIconList = [.. Enumerable.Range(0, 12)];
    public static readonly IReadOnlySet<int> DefaultIcons = GetDefaultIcons();

    public static bool IsItDefaultIcon(int id) => DefaultIcons.Contains(id);
    public static HashSet<int> GetDefaultIcons() => [.. DefaultIconList];
    public static int ReplaceIconIdWithDefault(int id) => DefaultIconList[id % DefaultIconList.Count];

    /// <summary>Doesn't use the game's shared random numbers, since levels depend on those.</summary>
    public static int RandomizeIconId() => DefaultIconList[new Random().Next(DefaultIconList.Count)];

    public static string GetPlayerUsername() => NameOrYou(LiveEventCredentialsData.Instance.model.name);

    public static string NameOrYou(string? name) =>
        name is { Length: > 0 } ? name : LocalizationUtil.GetTranslationOrDefault("NELVO_MASTERS_LEADERBOARD_YOU", "You");
}
