using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Quillfen.Nelvora.States;

/// <summary>Tells whether a record has changed since it was last seen. The numbers mean something in this run only.</summary>
public sealed class StateHashCalculator : IDisposable
{
    private readonly MemoryStream _buffer = new(65535);

    public ulong CalculateHash(object record)
    {
        _buffer.SetLength(0);
        using (var writer = new StreamWriter(_buffer, leaveOpen: true))
        using (var json = new JsonTextWriter(writer))
            StateSerialisationUtility.JsonSerializer.Serialize(json, record);
        Span<byte> hash = stackalloc byte[SHA256.HashSizeInBytes];
        SHA256.HashData(_buffer.GetBuffer().AsSpan(0, (int)_buffer.Length), hash);
        return BitConverter.ToUInt64(hash);
    }

    public void Dispose() => _buffer.SetLength(0);
}
