/*
 * Loads the pictures for a level's achievements in the background and releases them together. Each
 * preload first unloads the former set, which also raises a counter. A load that finishes under an
 * older counter value gives its template back instead of storing it.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Has the pictures of all achievements at hand while a level runs.</summary>
public sealed class AreYouSureAchievementAssetLoader(IAssetManager assetManager)
{
    private static readonly LogOptions Log = new(nameof(AreYouSureAchievementAssetLoader), LogEnabled: true, "AssetManagement");

    private readonly List<SceneObject> _achievementTemplates = [];
    /// <summary>
    /// Counts unloads, and thereby marks which set a running load belongs to.
    /// </summary>
    private int _level;

    public void PreLoadAchievementItems(List<IAreYouSureAchievement> achievementItems)
    {
        // Must come before the loop, because the loads below take the raised counter with them.
        UnloadAchievementItems();
        foreach (var achievement in achievementItems)
            Load(achievement, _level).Forget();
    }

    public void UnloadAchievementItems()
    {
        _achievementTemplates.ForEach(assetManager.Release);
        _achievementTemplates.Clear();
        _level++;
    }

    private async Task Load(IAreYouSureAchievement achievement, int level)
    {
        var loaded = await assetManager.LoadAssetAsync<SceneObject>(achievement.ContentAsset, Log);
        if (loaded.Result is not { } template)
            return;
        // Another level has started in the meantime, so this template isn't needed any more.
        if (level != _level)
        {
            assetManager.Release(template);
            return;
        }
        _achievementTemplates.Add(template);
        // Until this is set, the achievement has no new picture. A load without a result leaves it
        // as it was.
        achievement.ContentPrefab = template;
    }
}
