using System.Globalization;
using NCalc;

namespace Quorvel.Pinegrove;

/// The conditions that content writes as text.
public sealed class ExpressionService
{
    /// Reads a condition once, so that it can be asked often. A text that is no condition is an error.
    public static LogicalExpression Compile(string expression) =>
        new Expression(expression, CultureInfo.InvariantCulture).GetLogicalExpression()
        ?? throw new FormatException("A condition is empty.");
}
