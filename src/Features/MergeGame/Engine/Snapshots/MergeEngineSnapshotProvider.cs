/*
 * Converts a board to MessagePack bytes or Base64 text and back, and asks for saves in a loop. The
 * end of a simulation just sets a flag, which the loop started by the constructor checks about
 * every 0.7 seconds, so several moves within one wait lead to one save. The save signal carries
 * the engine's id, not the bytes. Deinitialize must be called to unsubscribe and end the loop.
 */
using Logger.Services;
using MessagePack;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Returns a board as bytes, or as text for the event's data. If that fails, logs the reason and returns null.</summary>
public interface IMergeEngineSnapshotProvider
{
    byte[]? GetSnapshotAsBytes();
    string? GetSnapshotAsString();
    MergeGameEngineSnapshot? LoadSnapshotFromBytes(byte[]? bytes);
    MergeGameEngineSnapshot? LoadSnapshotFromString(string? text);
    void Deinitialize();
}

/// <summary>Also requests that its board is saved soon after a change.</summary>
public sealed class MergeEngineSnapshotProvider : IMergeEngineSnapshotProvider
{
    private const float SecondsBetweenSaves = 0.7f;

    private readonly MergeGameEngineController _engine;
    private bool _hasSaveRequests, _hasEnded;

    public MergeEngineSnapshotProvider(MergeGameEngineController engine)
    {
        _engine = engine;
        engine.MergeGameEngineActions.SimulationEnded += AddSaveRequest;
        // Runs up to its first wait inside the constructor, but saves nothing there because no
        // request has been made yet.
        SaveNowAndThen().Forget();
    }

    public byte[]? GetSnapshotAsBytes()
    {
        MergeGameEngineSnapshot snapshot;
        // Building and serializing have separate try blocks, so that the log tells which of them
        // failed.
        try
        {
            snapshot = _engine.Snapshot;
        }
        catch (Exception problem)
        {
            Log($"Failed to get snapshot from MergeGameEngine with engineId={_engine.EngineId}: {problem.Message}\n{problem}");
            return null;
        }
        try
        {
            return MessagePackSerializer.Serialize(snapshot);
        }
        catch (MessagePackSerializationException problem)
        {
            Log($"Failed to serialize snapshot for engineId={_engine.EngineId}: {problem.Message}\n{problem}");
            return null;
        }
    }

    public string? GetSnapshotAsString() => GetSnapshotAsBytes() is { } bytes ? Convert.ToBase64String(bytes) : null;

    public MergeGameEngineSnapshot? LoadSnapshotFromBytes(byte[]? bytes)
    {
        try
        {
            // Null bytes give null without a log entry. One unknown component name or number makes
            // the whole board fail to load, not just its entity.
            return bytes == null ? null : MessagePackSerializer.Deserialize<MergeGameEngineSnapshot?>(bytes);
        }
        catch (Exception problem) when (problem is MessagePackSerializationException or InvalidOperationException)
        {
            Log("Failed to deserialize snapshot from bytes: " + problem.Message);
            return null;
        }
    }

    public MergeGameEngineSnapshot? LoadSnapshotFromString(string? text)
    {
        try
        {
            // Bad Base64 is caught here; content that decodes but isn't a board is logged by
            // LoadSnapshotFromBytes.
            return string.IsNullOrEmpty(text) ? null : LoadSnapshotFromBytes(Convert.FromBase64String(text));
        }
        catch (FormatException problem)
        {
            Log("Failed to deserialize snapshot from string: " + problem.Message);
            return null;
        }
    }

    public void Deinitialize()
    {
        _engine.MergeGameEngineActions.SimulationEnded -= AddSaveRequest;
        // The loop sees this after its current wait and ends without another save.
        _hasEnded = true;
    }

    private static void Log(string problem) => CoreLogger.LogError(problem, MergeGameEngineConst.Tag);

    private void AddSaveRequest() => _hasSaveRequests = true;

    private async Task SaveNowAndThen()
    {
        while (!_hasEnded)
        {
            if (_hasSaveRequests)
                Save();
            await Wait.Seconds(SecondsBetweenSaves);
        }
    }

    /// <summary>If saving fails, the next move tries again.</summary>
    private void Save()
    {
        // Cleared before the signal, so that a request made during the save is kept for the next
        // round.
        _hasSaveRequests = false;
        // An exception that got out of here would end the loop, and with it all later saves of
        // this board.
        try
        {
            SignalBus.Get<SaveMergeEngineSnapshotSignal>().Invoke(_engine.EngineId);
        }
        catch (Exception problem)
        {
            Log($"The board of {_engine.EngineId} couldn't be stored: {problem}");
        }
    }
}
