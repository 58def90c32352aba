using Quorvel.Framework;

namespace Quorvel.Pinegrove;

/// <summary>The letters of the privacy server that answers inside the game. They go no further than this dialog.</summary>
internal static class LetterDialog
{
    public static void Show(StandInLetter letter)
    {
        var isFile = letter.Enclosed == StandInBackend.CopyFileName;
        PlainDialog.Show(
            letter.Subject,
            $"{letter.Text}\n\nThis is the letter to {letter.To}. It has not left your computer.",
            isFile ? ("Show the file", () => App.ShowFile(letter.Enclosed!)) : ("Copy the code", () => App.Copy(letter.Enclosed!)),
            ("Close", null));
    }
}
