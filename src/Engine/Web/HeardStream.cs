/*
 * Wraps a connection's stream and reports every read that brought bytes, while writes go straight
 * to the inner stream. Reads of all kinds end in Hear, which runs the callback before the reader
 * gets its count. TextSocket puts this directly on the network stream, so the bytes of the
 * handshake are reported, too, and its callback ignores them until the line is open.
 */
namespace Nelvora.Engine.Web;

/// <summary>Calls back whenever data arrives, including pings, which the web socket doesn't pass on.</summary>
internal sealed class HeardStream(Stream inner, Action heard) : Stream
{
    public override bool CanRead => true;
    public override bool CanSeek => false;
    public override bool CanWrite => true;
    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

    public override int Read(byte[] buffer, int offset, int count) => Hear(inner.Read(buffer, offset, count));

    public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
        Hear(await inner.ReadAsync(buffer, cancellationToken).ConfigureAwait(false));

    /// <summary>
    /// Goes through the overload above, which already calls Hear, so one read is reported once.
    /// </summary>
    public override Task<int> ReadAsync(byte[] buffer, int offset, int count, CancellationToken cancellationToken) =>
        ReadAsync(buffer.AsMemory(offset, count), cancellationToken).AsTask();

    public override void Write(byte[] buffer, int offset, int count) => inner.Write(buffer, offset, count);
    public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default) =>
        inner.WriteAsync(buffer, cancellationToken);

    public override Task WriteAsync(byte[] buffer, int offset, int count, CancellationToken cancellationToken) =>
        inner.WriteAsync(buffer, offset, count, cancellationToken);

    public override void Flush() => inner.Flush();
    public override Task FlushAsync(CancellationToken cancellationToken) => inner.FlushAsync(cancellationToken);
    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        // In TextSocket the inner stream owns the socket, so disposing this also ends the
        // connection.
        if (disposing)
            inner.Dispose();
        base.Dispose(disposing);
    }

    private int Hear(int count)
    {
        // A count of 0 marks the end of the stream, which is no sign of life.
        if (count > 0)
            heard();
        return count;
    }
}
