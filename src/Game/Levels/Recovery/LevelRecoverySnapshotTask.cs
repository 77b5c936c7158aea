/*
 * Lets a caller wait for one level to be entered, through a completion source that a success or an
 * error ends and then clears. RefreshSnapshotPlayedTask has to come first, since both reports do
 * nothing while no task is pending.
 */
namespace Nelvora.Game.Levels.Recovery;

/// <summary>Tells the code that resumes an interrupted level whether the level was entered.</summary>
public interface ILevelRecoverySnapshotTaskProvider
{
    Task RefreshSnapshotPlayedTask();
    void TrySetSnapshotPlayedSuccess();
    void TrySetSnapshotPlayedError(Exception error);
}

public sealed partial class LevelRecoveryModeStateProvider : ILevelRecoverySnapshotTaskProvider
{
    private TaskCompletionSource? _snapshotLoadCompletionSource;

    public Task RefreshSnapshotPlayedTask()
    {
        // Ends a wait that is still pending with an error, as its source is replaced next and
        // could no longer be completed.
        TrySetSnapshotPlayedError(new InvalidOperationException("Snapshot playing already in progress"));
        _snapshotLoadCompletionSource = new TaskCompletionSource();
        return _snapshotLoadCompletionSource.Task;
    }

    public void TrySetSnapshotPlayedSuccess()
    {
        _snapshotLoadCompletionSource?.SetResult();
        _snapshotLoadCompletionSource = null;
    }

    public void TrySetSnapshotPlayedError(Exception error)
    {
        _snapshotLoadCompletionSource?.SetException(error);
        _snapshotLoadCompletionSource = null;
    }
}
