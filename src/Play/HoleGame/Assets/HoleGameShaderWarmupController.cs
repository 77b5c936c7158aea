using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.HoleGame.Assets;

/// <summary>Shows the effects of the first items far away for two frames, so that the game doesn't falter when they are first needed.</summary>
public sealed class HoleGameShaderWarmupController(
    IGameShutdownCancellationTokenProvider tokenProvider, IHoleGameConfiguration gameConfiguration, IHoleGameAssetsHolder assetsHolder) : GameService
{
    private const float FromTheEdge = 10;

    public override Task InitializeAsync()
    {
        Listen<StartupItemsPreloadedSignal>(OnStartupItemsPreloaded);
        return Task.CompletedTask;
    }

    private void OnStartupItemsPreloaded() => WarmupAsync().Forget();

    private async Task WarmupAsync()
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        var place = board.Camera.Position + board.Camera.Forward * (board.Camera.FarthestSeen - FromTheEdge);
        var warmupInstances = new List<SceneObject>();
        try
        {
            // Behind the loading screen. A board without a viewer isn't drawn at all.
            board.ShowFor(warmupInstances);
            foreach (var id in assetsHolder.StartupPreloadItemIds)
                WarmupObject(gameConfiguration.GetConfig(id)?.VisualItemConfig.Effect, place, warmupInstances);
            foreach (var template in gameConfiguration.WarmupObjects)
                WarmupObject(template, place, warmupInstances);
            await Wait.Frames(2, tokenProvider.Token);
        }
        finally
        {
            // Also runs if the game ends in the meantime.
            board.HideFor(warmupInstances);
            warmupInstances.ForEach(static copy => copy.Destroy());
        }
    }

    private static void WarmupObject(SceneObject? template, Vector3 place, List<SceneObject> warmupInstances)
    {
        if (!template.Alive())
            return;
        var copy = template.Clone();
        warmupInstances.Add(copy);
        GameHost.Current.World.Add(copy);
        copy.Transform.Position = place;
        copy.Active = true;
    }
}
