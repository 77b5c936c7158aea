namespace Nelvora.Core.Contracts;

/// <summary>Hands errors and warnings to the remote log reporter.</summary>
public interface IErrorReporterService
{
    void ReportError(string message, string tag, Dictionary<string, object?> values);
    void ReportWarning(string message, string tag, Dictionary<string, object?> values);
}
