/*
 * Writes snapshots one after another, so that two saves never write the file at once through this
 * service. The first caller of SaveSnapshot runs the loop; later ones leave their data in a queue
 * with a single place and return. Each file write reports its result by signal.
 */
namespace Nelvora.Game.Levels.Recovery;

public sealed class LevelSnapshotService(ILevelSnapshotFileHandler snapshotFileHandler, ILogger logger) : ILevelSnapshotService
{
    private (byte[] Data, CancellationToken Token)? _queuedDataForSaving;
    private bool _isSaving;

    public async Task SaveSnapshot(byte[] data, CancellationToken cancellationToken)
    {
        _queuedDataForSaving = (data, cancellationToken);
        // The data isn't written yet when this returns. If B and C arrive while A is being
        // written, C replaces B and only C follows A.
        if (_isSaving)
            return;
        _isSaving = true;
        try
        {
            while (_queuedDataForSaving is { } next)
            {
                // Emptied before the write, so that data which arrives during it stays for the
                // next round.
                _queuedDataForSaving = null;
                await Write(next.Data, next.Token);
            }
        }
        catch (Exception error)
        {
            logger.Error($"Saving Snapshot failed {error}", LevelRecoveryCons.Tag);
        }
        finally
        {
            _isSaving = false;
        }
    }

    public async Task<byte[]?> LoadSnapshot()
    {
        try
        {
            return await snapshotFileHandler.LoadFileAsync();
        }
        catch (Exception error)
        {
            logger.Exception(error, LevelRecoveryCons.Tag);
            throw;
        }
    }

    public void CleanSnapshot() => snapshotFileHandler.CleanFile();

    private async Task Write(byte[] data, CancellationToken token)
    {
        if (!token.IsCancellationRequested)
            await Write(data);
        // Checked again because the token may be cancelled during the write, and then the file
        // just written has to go.
        if (token.IsCancellationRequested)
            CleanSnapshot();
    }

    private async Task Write(byte[] data)
    {
        try
        {
            await snapshotFileHandler.SaveFileAsync(data);
            SignalBus.Get<LevelRecoverySnapShotSavedSignal>().Invoke("ok", "null");
        }
        catch (Exception error)
        {
            SignalBus.Get<LevelRecoverySnapShotSavedSignal>().Invoke("error", error is IOException ? "io_exception" : "null");
            logger.Error($"Saving file async failed!{error}", LevelRecoveryCons.Tag);
        }
    }
}
