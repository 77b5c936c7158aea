namespace Nelvora.Backend.Accounts;

/// <summary>A mistake of the caller, reported in the format that the game understands.</summary>
internal sealed class Refusal(int status, string type, string message) : Exception(message)
{
    public int Status => status;
    public string Type => type;

    public static Refusal UnknownToken() => new(401, "Unauthorized", "The token isn't known here.");

    public static Refusal NotYours() => new(403, "Unauthorized", "This belongs to another player.");

    public static Refusal Malformed(string what) => new(400, "Other", what);
}
