using System.Text;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>Keeps the running level on the disk without ever letting the game wait for it.</summary>
public interface ILevelSnapshotService
{
    /// <summary>
    /// Writes a snapshot. If several arrive during a write, only the newest is written next. Cancelling deletes what the level has written.
    /// </summary>
    Task SaveSnapshot(byte[] data, CancellationToken cancellationToken);
    Task SaveSnapshot(string text, CancellationToken cancellationToken) => SaveSnapshot(Encoding.UTF8.GetBytes(text), cancellationToken);
    Task<byte[]?> LoadSnapshot();
    void CleanSnapshot();
}
