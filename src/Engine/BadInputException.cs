namespace Nelvora.Engine;

/// <summary>Some input from outside is wrong. The message tells a person in one line what is wrong, and where.</summary>
public sealed class BadInputException(string message, Exception? cause = null) : Exception(message, cause);
