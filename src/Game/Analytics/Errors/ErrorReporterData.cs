namespace Data.DataBaseNS;

public sealed class ErrorReporterDataModel : DataModel
{
    public bool UseErrorReporter = true;
}

/// <summary>Whether errors are reported to the developers.</summary>
[LoadedAtStart(74), Configured("ErrorReporterDataModel")]
public sealed class ErrorReporterData : ConfigurationData<ErrorReporterDataModel, ErrorReporterData>;
