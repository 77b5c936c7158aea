using System.Reflection;
using System.Security.Cryptography;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Quillfen.Nelvora.States;

/// <summary>Tells whether a record has changed since it was last seen. The numbers mean something in this run only.</summary>
public sealed class StateHashCalculator : IDisposable
{
    private static readonly JsonSerializer Serializer = JsonSerializer.Create(new JsonSerializerSettings { ContractResolver = new ChangeResolver() });

    private readonly MemoryStream _buffer = new(65535);

    public ulong CalculateHash(object record)
    {
        _buffer.SetLength(0);
        using (var writer = new StreamWriter(_buffer, leaveOpen: true))
        using (var json = new JsonTextWriter(writer))
            Serializer.Serialize(json, record);
        Span<byte> hash = stackalloc byte[SHA256.HashSizeInBytes];
        SHA256.HashData(_buffer.GetBuffer().AsSpan(0, (int)_buffer.Length), hash);
        return BitConverter.ToUInt64(hash);
    }

    public void Dispose() => _buffer.SetLength(0);

    private sealed class ChangeResolver : PlainContracts
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
        {
            var property = base.CreateProperty(member, memberSerialization);
            property.Ignored = !(member.GetCustomAttribute<CountsAsChangeAttribute>()?.Counts ?? !property.Ignored);
            return property;
        }
    }
}

/// <summary>Marks a member that is sent, but whose changes don't cause sending, or the other way round.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class CountsAsChangeAttribute(bool counts) : Attribute
{
    public bool Counts => counts;
}
