/*
 * Keeps level recovery switched off for tests, while a snapshot that a test assigns to
 * LoadedSnapshot still counts as loaded and can be read by domain.
 */
using Data.SharedData.Levels;
using Levels;
using Modules.HoleGame.Runtime.Recovery.Data;
using Newtonsoft.Json;

namespace Nelvora.Game.Tests;

/// <summary>Continues no level, unless a test provides one.</summary>
internal sealed class NoLevelRecovery : ILevelRecoveryModeStateProvider
{
    public LevelRecoverySnapshot? LoadedSnapshot { get; set; }
    public bool IsSnapshotLoaded => LoadedSnapshot != null;
    public bool HasDroppedLevel => false;
    public bool LevelRecoveryModeIsActive => false;
    public bool IsActiveAndFileExist => false;
    public bool ShouldStartSavingLoop => false;
    public bool IsSnapshotFromExpiredEgt { get; set; }
    public IBoardLayoutData? LevelLayoutData => null;
    public Task PrepareSnapshotIfAvailable() => Task.CompletedTask;

    public bool TryLoadGameStateData<T>(string domain, out T data)
    {
        // Without a snapshot, a game state or an entry for the domain, the chain yields null and
        // data becomes the default of T; otherwise the saved text is parsed as JSON.
        data = LoadedSnapshot?.GameState?.GetValueOrDefault(domain) is { } text ? JsonConvert.DeserializeObject<T>(text)! : default!;
        return data != null;
    }
}
