using System.Text;
using Markdig.Syntax;
using Markdig.Syntax.Inlines;

namespace Quorvel.Framework.Compliance;

/// <summary>Writes a Markdown document with the tags that the game's texts understand.</summary>
internal sealed class RichTextFormatter
{
    private const string QuoteStart = "\n<margin=5em><mark=#cecece><color=#000000>";
    private const string QuoteEnd = "</color></mark></margin>\n\n";

    private readonly StringBuilder text = new();

    /// <summary>The innermost list stands without free lines between its entries.</summary>
    private readonly Stack<bool> tight = new([false]);

    public static string Format(MarkdownDocument document)
    {
        var formatter = new RichTextFormatter();
        formatter.Write(document);
        return formatter.text.ToString().Trim();
    }

    private void Write(Block block)
    {
        switch (block)
        {
            case ThematicBreakBlock or LinkReferenceDefinition or LinkReferenceDefinitionGroup:
                break;
            case HtmlBlock html:
                text.Append(html.Lines);
                break;
            case ListBlock list:
                Write("\n", list, "\n", !list.IsLoose);
                break;
            case ListItemBlock item:
                Write("<indent=15%>", item, "</indent>\n", tight.Peek());
                break;
            case QuoteBlock quote:
                Write(QuoteStart, quote, QuoteEnd, isTight: false);
                break;
            case CodeBlock code:
                text.Append(QuoteStart).Append(code.Lines).Append(QuoteEnd);
                break;
            case HeadingBlock heading:
                Write($"\n<size=+{heading.Level}>", heading.Inline, "</size>\n");
                break;
            case ParagraphBlock paragraph:
                var edge = tight.Peek() ? "" : "\n";
                Write(edge, paragraph.Inline, edge);
                break;
            case MarkdownDocument document:
                Write("", document, "", isTight: false);
                break;
            default:
                throw new NotSupportedException($"Block type {block.GetType().Name} is not supported.");
        }
    }

    private void Write(string start, ContainerBlock children, string end, bool isTight)
    {
        text.Append(start);
        tight.Push(isTight);
        foreach (var child in children)
            Write(child);
        tight.Pop();
        text.Append(end);
    }

    private void Write(string start, ContainerInline? children, string end)
    {
        text.Append(start);
        foreach (var child in children ?? [])
            Write(child);
        text.Append(end);
    }

    private void Write(Inline inline)
    {
        switch (inline)
        {
            case LiteralInline literal:
                text.Append(literal.Content);
                break;
            case HtmlInline html:
                text.Append(html.Tag);
                break;
            case HtmlEntityInline entity:
                text.Append(entity.Transcoded);
                break;
            case LineBreakInline:
                text.Append('\n');
                break;
            case CodeInline code:
                text.Append(QuoteStart).Append(code.Content).Append(QuoteEnd);
                break;
            case EmphasisInline { DelimiterChar: '~' } struck:
                Write("<s>", struck, "</s>");
                break;
            case EmphasisInline { DelimiterCount: 2 } strong:
                Write("<b>", strong, "</b>");
                break;
            case LinkInline { IsImage: false } link:
                Write($"<color=#1078FC><b><link=\"{link.Url}\">", link, "</link></b></color>");
                break;
            case AutolinkInline link:
                text.Append($"<color=#1078FC><b><link=\"{(link.IsEmail ? "mailto:" : "")}{link.Url}\">{link.Url}</link></b></color>");
                break;
            case ContainerInline other:
                Write("", other, "");
                break;
            default:
                throw new NotSupportedException($"Inline type {inline.GetType().Name} is not supported.");
        }
    }
}
