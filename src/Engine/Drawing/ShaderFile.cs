namespace Nelvora.Engine.Drawing;

/// <summary>Reads a shader from the assembly. Editors know "#include", drivers don't, so it is replaced here.</summary>
internal static class ShaderFile
{
    /// <summary>What is defined chooses a variant: "FALLING", or "PAINTED(c) grass(c)".</summary>
    public static string Read(string name, string? defined = null)
    {
        var text = string.Join('\n', Lines(name));
        var afterVersion = text.IndexOf('\n') + 1;
        return defined is null ? text : text.Insert(afterVersion, $"#define {defined}\n");
    }

    private static IEnumerable<string> Lines(string name)
    {
        using var stream = typeof(ShaderFile).Assembly.GetManifestResourceStream(name)
            ?? throw new FileNotFoundException($"The engine has no shader {name}.");
        using var reader = new StreamReader(stream);
        while (reader.ReadLine() is { } line)
        {
            if (line.StartsWith("#include"))
            {
                foreach (var included in Lines(line.Split('"')[1]))
                    yield return included;
            }
            else if (!line.Contains("GL_GOOGLE_include_directive"))
                yield return line;
        }
    }
}
