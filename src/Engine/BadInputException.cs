namespace Nelvora.Engine;

/// <summary>Something from outside is wrong. The message is one line that tells a person what, and where.</summary>
public sealed class BadInputException(string message, Exception? cause = null) : Exception(message, cause);
