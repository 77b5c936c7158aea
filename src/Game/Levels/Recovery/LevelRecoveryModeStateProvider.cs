/*
 * Holds the snapshot of an interrupted level and gives each part of the game its share of it. Once
 * PrepareSnapshotIfAvailable has filled LoadedSnapshot, participants fetch their data by domain
 * with TryLoadGameStateData, which parses a domain once and caches the result. ClearLoadedSnapshot
 * ends this when the attempt is over. A failure goes through OnRecoveryFailed, which deletes the
 * file and restarts the game; a note on the GameHost carries the loss over to the next
 * InitializeAsync.
 */
using System.Diagnostics.CodeAnalysis;
using Core.Signal;
using Data.DataBaseNS;
using Data.SharedData.Levels;
using FeatureToggles.Runtime;
using Levels;
using Modules.HoleGame.Runtime.Recovery.Data;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Masters;
using Newtonsoft.Json;

namespace Nelvora.Game.Levels.Recovery;

public static class LevelRecoveryCons
{
    public const string Tag = "LevelRecoveryMode", SoftReloadReason = "LevelRecovery", BoardDomain = "Board";

    /// <summary>The versions of the file: the one that is written, and the oldest that can still be read.</summary>
    public const int Version = 1, MinSupportedVersion = 1;
}

/// <summary>Finds an interrupted level, prepares it, and keeps it until its attempt is over.</summary>
public sealed partial class LevelRecoveryModeStateProvider(
    Lazy<ILevelSnapshotFileHandler> snapshotFileHandler, Lazy<ILevelSnapshotService> snapshotService,
    Lazy<ILevelRecoverySerializer> recoverySerializer, Lazy<ILevelRecoveryAssetsPrepareHandler> assetsPrepareHandler,
    Lazy<IRecoveryLevelService> levelService, IConfigDefaultsService configDefaults, ILogger logger,
    IGameLifeCycle gameLifeCycle, IFileSystem fileSystem, IPlayerProgress playerProgress, INelvoMasterProgressService masters)
    : ILevelRecoveryModeStateProvider, IService
{
    private const int UsualFirstLevel = 2;

    private readonly Listeners _signals = new();
    /// <summary>
    /// Parsed shares by domain. A null is kept for a share that can't be read, so it is parsed and
    /// logged just once.
    /// </summary>
    private readonly Dictionary<string, object?> _cachedGameStateData = [];

    public LevelRecoverySnapshot? LoadedSnapshot { get; private set; }
    /// <summary>
    /// Isn't reset together with the snapshot, so ask IsSnapshotLoaded whether a level is waiting.
    /// </summary>
    public IBoardLayoutData? LevelLayoutData { get; private set; }
    public bool IsSnapshotLoaded => LoadedSnapshot != null;
    /// <summary>
    /// Tells that a normal level was lost, either before a restart or by a cancelled recovery in
    /// this run.
    /// </summary>
    public bool HasDroppedLevel { get; private set; }
    /// <summary>
    /// The level was broken off in the masters' mode, but the player no longer takes part in it.
    /// </summary>
    public bool IsSnapshotFromExpiredEgt => LoadedSnapshot is { IsInEgt: true } && !masters.HasJoined();
    public bool LevelRecoveryModeIsActive => configDefaults.GetToggle("level_recovery_mode");
    public bool IsActiveAndFileExist => snapshotFileHandler.Value.IsSnapshotExist && LevelRecoveryModeIsActive;
    /// <summary>
    /// With a first level of 2, progress 1 is too early and 2 is enough. The preparation asks this
    /// too, so raising the configured value also leaves existing files unread.
    /// </summary>
    public bool ShouldStartSavingLoop =>
        playerProgress.GetProgress >= configDefaults.GetClientDefault("level_recovery_mode_first_level", UsualFirstLevel);

    /// <summary>Asked while a level is dropped, since this entry is gone before anybody reports it.</summary>
    private static bool IsInNormalLevel =>
        LevelHistoryData.GetLastLevelHistory() is { levelState: LevelState.InLevel, gameState: GameState.NORMALSEQUENCE };

    public Task InitializeAsync()
    {
        // Takes the note and clears it in one step: the right side is read before either target is
        // written. Otherwise each later restart would report the same level again.
        var unreadable = GameHost.Current.Part<UnreadableLevel>();
        (HasDroppedLevel, unreadable.IsUnreported) = (unreadable.IsUnreported, false);
        _signals.Listen<GameRestartSignal>(_signals.End);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        _signals.End();
        return Task.CompletedTask;
    }

    public bool TryLoadGameStateData<T>(string domain, [MaybeNullWhen(false)] out T data)
    {
        // The first call for a domain fixes its type. If it was read as a list of strings, a later
        // request for a string finds the cached list and returns false. Without a snapshot nothing
        // is cached, so a domain that was asked for too early can still be read later.
        if (!_cachedGameStateData.TryGetValue(domain, out var kept) && LoadedSnapshot?.GameState?.GetValueOrDefault(domain) is { } text)
            _cachedGameStateData.Add(domain, kept = Read<T>(domain, text));
        // Fails for null as well, which covers a missing share, an unreadable one and a stored
        // null.
        if (kept is T known)
        {
            data = known;
            return true;
        }
        data = default;
        return false;
    }

    /// <summary>The level goes on without a share that can't be read.</summary>
    private object? Read<T>(string domain, string text)
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(text);
        }
        catch (JsonException error)
        {
            logger.Error($"What \"{domain}\" kept of the level can't be read: {error.Message}", LevelRecoveryCons.Tag);
            return null;
        }
    }

    private void ClearLoadedSnapshot()
    {
        LoadedSnapshot = null;
        // The cache belongs to the snapshot; if it stayed, a snapshot loaded later would be
        // answered with the old level's data.
        _cachedGameStateData.Clear();
        _signals.End();
    }

    /// <summary>Restarts the game, which removes everything that the broken level has left behind.</summary>
    private void OnRecoveryFailed()
    {
        // Written to the host and not to HasDroppedLevel, because InitializeAsync picks it up from
        // there after the restart.
        GameHost.Current.Part<UnreadableLevel>().IsUnreported = IsInNormalLevel;
        ClearLoadedSnapshot();
        SignalBus.Get<LevelSnapshotCorruptedSignal>().Invoke();
        SignalBus.Get<LevelRecoveryInvalidatedSignal>().Invoke("snapshot_corrupted");
        // A file that can't be deleted is only logged, so that the restart below happens in any
        // case.
        try
        {
            snapshotService.Value.CleanSnapshot();
        }
        catch (Exception error)
        {
            logger.Error($"failed to clear snapshot {error}", LevelRecoveryCons.Tag);
        }
        gameLifeCycle.SoftReload(LevelRecoveryCons.SoftReloadReason);
    }

    /// <summary>Remembers across the restart that an unreadable level must still be reported.</summary>
    private sealed class UnreadableLevel : IHostPart
    {
        public bool IsUnreported { get; set; }
        public void Attach(GameHost host) { }
    }
}
