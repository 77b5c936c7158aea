namespace Quillfen.ScenarioEditor.CommandInterfaces;

/// <summary>A component that gives a script a text to show.</summary>
public interface IUpdateTextView
{
    string GetTextViewData();
}
