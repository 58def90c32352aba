namespace Quorvel.Pinegrove;

/// <summary>Walks through a talk, line by line.</summary>
public sealed class Dialogue
{
    private readonly DialogueData currentDialogueData;
    private string currentStatementId;

    public Dialogue(DialogueData data)
    {
        currentDialogueData = data;
        currentStatementId = data.startingStatement;
        GetNextStatement();
    }

    public event Action? onDialogueStatementChanged;

    public event Action? onDialogueFinished;

    public DialogueData Data => currentDialogueData;

    public static Dialogue Load(string id) => new(DialogueData.Load(id));

    /// <summary>The line that is due, in spite of its name.</summary>
    public StatementData GetNextStatement() => Find(currentStatementId);

    public string GetCurrentStatementId() => currentStatementId;

    /// <summary>The line's own background, or that of the whole talk.</summary>
    public string? GetCurrentBackground() =>
        GetNextStatement().background is { Length: > 0 } own ? own : currentDialogueData.background;

    /// <summary>Goes on to the next line.</summary>
    /// <param name="choiceIndex">The answer that was picked. A line that names the next one itself does not ask for it.</param>
    public void SetCurrentStatementResult(int choiceIndex)
    {
        var statement = GetNextStatement();
        var next = string.IsNullOrEmpty(statement.nextStatement) ? statement.choices?[choiceIndex].nextStatement : statement.nextStatement;
        if (next == null)
        {
            onDialogueFinished?.Invoke();
            return;
        }
        Find(next);
        currentStatementId = next;
        onDialogueStatementChanged?.Invoke();
    }

    private StatementData Find(string id) =>
        currentDialogueData.statements.TryGetValue(id, out var statement) ? statement : throw new InvalidOperationException("Invalid statement id");
}
