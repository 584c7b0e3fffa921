namespace Wendmoor.Core;

public enum LocalizationType
{
    English, French, German, Italian, Spanish, Russian, Portuguese, ChineseTraditional, ChineseSimplified, Turkish,
    Japanese, Korean, Polish, Thai, Indonesian, Dutch, Norwegian, Swedish, Danish,
}
