using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using Nelvora.Backend.Storage;

namespace Nelvora.Backend.Accounts;

/// <summary>
/// Issues tokens. They are signed with the server's own key, so they needn't be stored, and become invalid if the server's data are deleted.
/// </summary>
internal sealed class Tokens(Database database)
{
    /// <summary>Created before the first request, because changes of a failed request are undone.</summary>
    private readonly byte[] _key = LoadKey(database);

    public string Issue(string purpose, params ReadOnlySpan<string> ids) => $"{string.Join('.', ids)}.{Signature(purpose, string.Join('.', ids))}";

    /// <summary>The ids that the token was issued for; none if it isn't ours.</summary>
    public string[]? Read(string purpose, string token)
    {
        var end = token.LastIndexOf('.');
        return end > 0
            && CryptographicOperations.FixedTimeEquals(
                Encoding.UTF8.GetBytes(Signature(purpose, token[..end])), Encoding.UTF8.GetBytes(token[(end + 1)..]))
            ? token[..end].Split('.') : null;
    }

    private string Signature(string purpose, string ids) =>
        Base64Url.EncodeToString(HMACSHA256.HashData(_key, Encoding.UTF8.GetBytes($"{purpose}:{ids}")));

    private static byte[] LoadKey(Database database)
    {
        var fresh = Convert.ToBase64String(RandomNumberGenerator.GetBytes(32));
        database.Run($"insert or ignore into settings (name, value) values ('token key', {fresh})");
        return Convert.FromBase64String(database.Text($"select value from settings where name = 'token key'")!);
    }
}
