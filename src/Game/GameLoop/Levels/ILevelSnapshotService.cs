using System.Text;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>Keeps the running level on the disk without ever letting the game wait for it.</summary>
public interface ILevelSnapshotService
{
    /// <summary>Of everything that comes while a write is running only the newest is written. What a cancelled level has written goes again.</summary>
    Task SaveSnapshot(byte[] data, CancellationToken cancellationToken);
    Task SaveSnapshot(string text, CancellationToken cancellationToken) => SaveSnapshot(Encoding.UTF8.GetBytes(text), cancellationToken);
    Task<byte[]?> LoadSnapshot();
    void CleanSnapshot();
}
