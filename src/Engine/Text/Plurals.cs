/*
 * Turns a number's absolute value into an index by the language's rules and returns the form at
 * that index, so a text must list its forms in this order.
 */
using System.Globalization;

namespace Tarrowind.Engine.Text;

/// <summary>Picks a text's singular or plural form to suit a number. The forms are separated by |.</summary>
internal static class Plurals
{
    public static string Choose(string forms, double number, CultureInfo language)
    {
        if (!forms.Contains('|'))
            return forms;
        var all = forms.Split('|');
        // A text with too few forms gives its last: 5 in Russian asks for index 2, but gets 1 if
        // there are two.
        return all[Math.Min(Form(language.TwoLetterISOLanguageName, Math.Abs(number)), all.Length - 1)];
    }

    private static int Form(string language, double n)
    {
        var tens = n % 100;
        var ones = n % 10;
        // Teens ignore their last digit: in Russian, 21 takes form 0, but 11 takes form 2.
        var isTeen = tens is >= 11 and <= 19;
        return language switch
        {
            "ja" or "zh" or "ko" or "th" or "vi" or "id" or "ms" => 0,
            "fr" or "pt" => n < 2 ? 0 : 1,
            "ru" or "uk" or "be" or "sr" or "hr" or "bs" => isTeen ? 2 : ones is 1 ? 0 : ones is 2 or 3 or 4 ? 1 : 2,
            "pl" => n is 1 ? 0 : !isTeen && ones is 2 or 3 or 4 ? 1 : 2,
            "cs" or "sk" => n is 1 ? 0 : n is 2 or 3 or 4 ? 1 : 2,
            "lt" => isTeen || ones is 0 ? 2 : ones is 1 ? 0 : 1,
            "ro" => n is 1 ? 0 : n is 0 || tens is > 0 and < 20 ? 1 : 2,
            "ar" => n is 0 or 1 or 2 ? (int)n : tens is >= 3 and <= 10 ? 3 : tens >= 11 ? 4 : 5,
            _ => n is 1 ? 0 : 1,
        };
    }
}
