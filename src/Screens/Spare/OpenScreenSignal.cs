namespace Quillfen.Nelvora.UI.Runtime.Signals;

/// <summary>Not even a signal.</summary>
public sealed class OpenScreenSignal;
