namespace Quillfen.Nelvora.Common;

/// <summary>Writes a value as the player reads it.</summary>
public interface IFormatter<in T>
{
    string Format(T value);
}

public sealed class StringFormatter : IFormatter<int>
{
    public string Format(int value) => $"{value}";
}
