using Logger.Services;
using MessagePack;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Turns a board into text and back, and asks for it to be stored soon after something has happened.</summary>
public sealed class MergeEngineSnapshotProvider : IDisposable
{
    private const float SecondsBetweenSaves = 0.7f;

    private readonly CancellationTokenSource _end = new();
    private readonly string _engineId;
    private readonly MergeGameEngineActions _actions;
    private bool _hasSaveRequests;

    public MergeEngineSnapshotProvider(string engineId, MergeGameEngineActions actions)
    {
        (_engineId, _actions) = (engineId, actions);
        actions.SimulationEnded += AddSaveRequest;
        SaveNowAndThen(_end.Token).Forget();
    }

    /// <summary>Nothing if it can't be written.</summary>
    public static string? ToText(MergeGameEngineSnapshot snapshot, string engineId)
    {
        try
        {
            return Convert.ToBase64String(MessagePackSerializer.Serialize(snapshot));
        }
        catch (MessagePackSerializationException problem)
        {
            CoreLogger.LogError($"Failed to serialize snapshot for engineId={engineId}: {problem.Message}\n{problem}", MergeGameEngineConst.Tag);
            return null;
        }
    }

    /// <summary>Nothing if it can't be read.</summary>
    public static MergeGameEngineSnapshot? FromText(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            return MessagePackSerializer.Deserialize<MergeGameEngineSnapshot?>(Convert.FromBase64String(text));
        }
        catch (Exception problem) when (problem is FormatException or MessagePackSerializationException or InvalidOperationException)
        {
            CoreLogger.LogError($"Failed to deserialize snapshot from {(problem is FormatException ? "string" : "bytes")}: {problem.Message}", MergeGameEngineConst.Tag);
            return null;
        }
    }

    public void Dispose()
    {
        _actions.SimulationEnded -= AddSaveRequest;
        _end.Cancel();
        _end.Dispose();
    }

    private void AddSaveRequest() => _hasSaveRequests = true;

    private async Task SaveNowAndThen(CancellationToken token)
    {
        while (!token.IsCancellationRequested)
        {
            if (_hasSaveRequests)
            {
                _hasSaveRequests = false;
                SignalBus.Get<SaveMergeEngineSnapshotSignal>().Invoke(_engineId);
            }
            await Wait.Seconds(SecondsBetweenSaves, token);
        }
    }
}
