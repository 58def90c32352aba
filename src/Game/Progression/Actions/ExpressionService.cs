using System.Globalization;
using NCalc;
using NCalc.Handlers;
using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The conditions that content writes as text. Apart from arithmetic they know only the names that are registered here.</summary>
public sealed class ExpressionService
{
    private readonly Dictionary<string, Action<GameEntity?, FunctionEventArgs>> functions = [];
    private readonly Dictionary<string, Action<GameEntity?, ParameterEventArgs>> parameters = [];

    /// <summary>Reads a condition once, so that it can be asked often. A text that is no condition is an error.</summary>
    public static LogicalExpression Compile(string expression) =>
        new Expression(expression, CultureInfo.InvariantCulture).GetLogicalExpression()
        ?? throw new FormatException("A condition is empty.");

    /// <summary>Asks a condition about an entity. Anything but a yes or no is an error.</summary>
    public bool Evaluate(GameEntity? entity, LogicalExpression expression)
    {
        var question = new Expression(expression) { CultureInfo = CultureInfo.InvariantCulture };
        question.EvaluateFunction += (name, arguments) =>
        {
            if (functions.TryGetValue(name, out var function))
                function(entity, arguments);
            else
                ErrorReporting.RecordException($"Invalid function name '{name}'", "");
        };
        question.EvaluateParameter += (name, arguments) =>
        {
            if (parameters.TryGetValue(name, out var parameter))
                parameter(entity, arguments);
            else
                ErrorReporting.RecordException($"Invalid parameter name '{name}'", "");
        };
        return (bool)question.Evaluate()!;
    }

    public void AddFunction(string name, Action<GameEntity?, FunctionEventArgs> function) => functions.Add(name, function);

    public void AddParameter(string name, Action<GameEntity?, ParameterEventArgs> function) => parameters.Add(name, function);
}
