/*
 * Encrypts texts with AES-GCM under a key kept in a file on the device. Protect returns a mark
 * followed by the Base64 of one box, and Unprotect reverses this; both cut the box with Split, so
 * they agree on its layout. The key is loaded or created at first use and then reused by the
 * instance.
 */
using System.Security.Cryptography;
using System.Text;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;

namespace Quillfen.Nelvora.Login;

/// <summary>Keeps tokens unreadable on the disk. The key is random, in a file that only its owner can read.</summary>
public sealed class DeviceSecrets
{
    private const string Mark = "sealed:";
    private const int KeySize = 32, NonceSize = 12, TagSize = 16;
    private readonly Lazy<byte[]> _key = new(LoadKey);

    public static bool IsProtected(string text) => text.StartsWith(Mark, StringComparison.Ordinal);

    public string Protect(string text)
    {
        var content = Encoding.UTF8.GetBytes(text);
        // A text of 20 bytes needs 12 + 16 + 20 = 48 bytes, which become 64 Base64 characters
        // behind the 7 of the mark.
        var box = new byte[NonceSize + TagSize + content.Length];
        Split(box, out var nonce, out var tag, out var hidden);
        // The spans are views into box, so this and Encrypt write straight into it. Each call
        // needs a fresh nonce, because AES-GCM must not reuse one under the same key.
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(_key.Value, TagSize);
        cipher.Encrypt(nonce, content, hidden, tag);
        return Mark + Convert.ToBase64String(box);
    }

    /// <summary>Returns unencrypted text unchanged, and null for text that can no longer be decrypted.</summary>
    public string? Unprotect(string text)
    {
        if (!IsProtected(text))
            return text;
        try
        {
            Split(Convert.FromBase64String(text[Mark.Length..]), out var nonce, out var tag, out var hidden);
            var content = new byte[hidden.Length];
            using var cipher = new AesGcm(_key.Value, TagSize);
            cipher.Decrypt(nonce, hidden, tag, content);
            return Encoding.UTF8.GetString(content);
        }
        catch (Exception error) when (error is CryptographicException or FormatException or ArgumentException)
        {
            // Altered text or another key fails the tag check, bad Base64 is a FormatException,
            // and a box under 28 bytes makes AsSpan throw an ArgumentOutOfRangeException.
            return null;
        }
    }

    private static void Split(byte[] box, out Span<byte> nonce, out Span<byte> tag, out Span<byte> hidden)
    {
        nonce = box.AsSpan(0, NonceSize);
        tag = box.AsSpan(NonceSize, TagSize);
        hidden = box.AsSpan(NonceSize + TagSize);
    }

    private static byte[] LoadKey()
    {
        var file = Path.Combine(EngineApplication.PersistentDataPath, "device.key");
        // Content of any other length is replaced by a new key; texts sealed under the former one
        // then come back as null.
        if (KeptFile.Read(file) is { Length: KeySize } known)
            return known;
        var key = RandomNumberGenerator.GetBytes(KeySize);
        KeptFile.Write(file, key, ownerOnly: true);
        return key;
    }
}
