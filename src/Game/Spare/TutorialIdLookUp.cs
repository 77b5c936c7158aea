namespace Nelvora.Game.Lobby.Tutorials.Pointing;

/// <summary>The ids that things of the lobby may carry, for those who write tutorials. The first entry stays empty: "none".</summary>
public sealed class TutorialIdLookUp
{
    public List<string> TutorialIds = [""];

    /// <summary>Those that only downloaded tutorials use.</summary>
    public List<string> RemoteIds = [];

    public void Initialize() => TutorialIds = [""];

    /// <summary>Whatever the name says, the list is kept in memory only.</summary>
    public void SaveIdToFile(string? id)
    {
        var clean = Clean(id);
        if (clean.Length == 0 || IsIdExist(clean))
            return;
        TutorialIds.Add(clean);
        SaveAsset();
    }

    public bool IsIdExist(string? id) => !string.IsNullOrEmpty(id) && TutorialIds.Contains(id);

    public bool TryOverrideId(string? id, string overridenId)
    {
        var clean = Clean(id);
        if (clean.Length == 0 || IsIdExist(clean))
            return false;
        var place = TutorialIds.IndexOf(overridenId);
        if (place >= 0)
            TutorialIds[place] = clean;
        SaveAsset();
        return true;
    }

    public void DeleteId(string id)
    {
        TutorialIds.Remove(id);
        RemoteIds.Remove(id);
        SaveAsset();
    }

    public bool IsTutorialIdRemote(string id) => RemoteIds.Contains(id);

    public void MarkTutorialIdAsRemote(string id)
    {
        RemoteIds.Add(id);
        SaveAsset();
    }

    public void UnMarkTutorialIdAsRemote(string id)
    {
        RemoteIds.Remove(id);
        SaveAsset();
    }

    public void SaveAsset() => TrimEmptySlotsExceptFirstOne();

    public void TrimEmptySlotsExceptFirstOne()
    {
        TutorialIds = [.. TutorialIds.Where(static (id, place) => place == 0 || id.Length > 0)];
        RemoteIds.RemoveAll(id => id.Length == 0 || !TutorialIds.Contains(id));
    }

    private static string Clean(string? id) => string.Concat((id ?? "").Where(static letter => !char.IsWhiteSpace(letter)));
}
