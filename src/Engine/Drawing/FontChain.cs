namespace Nelvora.Engine.Drawing;

/// <summary>The typefaces in the order in which they are asked for a character; large ones are opened when first needed.</summary>
public sealed class FontChain(params string[] files) : IDisposable
{
    private readonly FontFace?[] _faces = new FontFace?[files.Length];
    private readonly Dictionary<int, int> _faceOf = [];

    /// <summary>The faces that ship with the game.</summary>
    public static FontChain Shipped(string? folder = null) => new([.. new[]
    {
        "fredoka-latin-600-normal", "baloo-2-latin-ext-700-normal", "baloo-2-vietnamese-700-normal",
        "baloo-bhaijaan-2-arabic-700-normal", "m-plus-rounded-1c-cyrillic-800-normal", "m-plus-rounded-1c-greek-800-normal",
        "noto-sans-sc-chinese-simplified-700-normal", "m-plus-rounded-1c-japanese-800-normal", "jua-korean-400-normal",
    }.Select(name => Path.Combine(folder ?? Path.Combine(AppContext.BaseDirectory, "fonts"), name + ".woff"))]);

    private readonly List<FallbackFont> _fallbacks = [FallbackFont.Asian, FallbackFont.Arabic];

    public IReadOnlyList<FallbackFont> Fallbacks => _fallbacks;

    public void AddFallback(FallbackFont font)
    {
        if (_fallbacks.Contains(font))
            return;
        _fallbacks.Add(font);
        _faceOf.Clear();
    }

    /// <summary>
    /// From now on, its files are searched last, so they are opened only for letters that no other font has, such as a foreign player's name.
    /// </summary>
    public void RemoveFallback(FallbackFont font)
    {
        if (_fallbacks.Remove(font))
            _faceOf.Clear();
    }

    /// <summary>Whether any typeface has the character.</summary>
    public bool Has(int codepoint) => Pick(codepoint).Has(codepoint);

    /// <summary>Japanese writes many Chinese characters its own way.</summary>
    public bool PrefersJapanese
    {
        get;
        set
        {
            field = value;
            _faceOf.Clear();
        }
    }

    public FontFace Face(int index) => _faces[index] ??= new FontFace(files[index], index);

    public FontFace Pick(int codepoint)
    {
        if (!_faceOf.TryGetValue(codepoint, out var index))
            _faceOf[codepoint] = index = Find(codepoint);
        return Face(index);
    }

    private int Find(int codepoint) => FindAmong(areInUse: true, codepoint) ?? FindAmong(areInUse: false, codepoint) ?? 0;

    private int? FindAmong(bool areInUse, int codepoint)
    {
        for (var i = 0; i < files.Length; i++)
        {
            var index = PrefersJapanese ? JapaneseFirst(i) : i;
            if (IsInUse(files[index]) == areInUse && MayHave(files[index], codepoint) && Face(index).Has(codepoint))
                return index;
        }
        return null;
    }

    private bool IsInUse(string file)
    {
        foreach (var font in (FallbackFont[])[FallbackFont.Asian, FallbackFont.Arabic])
        {
            if (!_fallbacks.Contains(font) && font.Scripts.Any(file.Contains))
                return false;
        }
        return true;
    }

    private int JapaneseFirst(int place)
    {
        var chinese = Array.FindIndex(files, file => file.Contains("chinese"));
        var japanese = Array.FindIndex(files, file => file.Contains("japanese"));
        return place == chinese ? japanese : place == japanese ? chinese : place;
    }

    /// <summary>Spares opening megabytes for a character that they can't have.</summary>
    private static bool MayHave(string file, int codepoint) =>
        codepoint >= 0x2E00
        || !(file.Contains("chinese") || file.Contains("japanese") || file.Contains("korean"))
        || codepoint is >= 0x1100 and < 0x1200 or >= 0x2000;

    public void Dispose()
    {
        foreach (var face in _faces)
            face?.Dispose();
    }
}
