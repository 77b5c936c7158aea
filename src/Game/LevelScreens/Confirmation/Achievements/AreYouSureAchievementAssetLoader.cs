/*
 * Loads one template per achievement in the background, hands it to the achievement as
 * ContentTemplate and keeps it in a list for release. Each preload first unloads the round before
 * it, and that round's token tells late loads that they are no longer wanted.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Has the pictures of all achievements at hand while a level runs.</summary>
public sealed class AreYouSureAchievementAssetLoader(IAssetManager assetManager)
{
    private static readonly LogOptions Log = new(nameof(AreYouSureAchievementAssetLoader), true, "AssetManagement");

    private readonly List<SceneObject> _achievementTemplates = [];
    private CancellationTokenSource? _taskCancellationTokenSource;

    public void PreLoadAchievementItems(List<IAreYouSureAchievement> achievementItems)
    {
        UnloadAchievementItems();
        _taskCancellationTokenSource = new CancellationTokenSource();
        foreach (var achievement in achievementItems)
            Load(achievement, _taskCancellationTokenSource.Token).Forget();
    }

    public void UnloadAchievementItems()
    {
        _achievementTemplates.ForEach(assetManager.Release);
        _achievementTemplates.Clear();
        _taskCancellationTokenSource?.Cancel();
        _taskCancellationTokenSource?.Dispose();
        _taskCancellationTokenSource = null;
    }

    private async Task Load(IAreYouSureAchievement achievement, CancellationToken token)
    {
        var loaded = await assetManager.LoadAssetAsync<SceneObject>(achievement.ContentAsset, Log);
        // Without a result there is nothing to release, and ContentTemplate stays as it was.
        if (loaded.Result is not { } template)
            return;
        // The load itself doesn't get the token, so an asset can arrive after its round was
        // unloaded. It wasn't in the list then, so it has to be released here.
        if (token.IsCancellationRequested)
        {
            assetManager.Release(template);
            return;
        }
        _achievementTemplates.Add(template);
        achievement.ContentTemplate = template;
    }
}
