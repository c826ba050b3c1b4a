/**
 * Splits a list at any white space, once, when the module loads. Without `trim`, the line breaks
 * around a list would add empty words. A language without a list here yields undefined, so callers
 * must cope with a missing list.
 */
const words = (list: string) => list.trim().split(/\s+/);

/** Words too common to search for, by language code. */
export const stopWords: Record<string, string[] | undefined> = {
  fr: words(`
    un une se sa ses ce ca ces de du des le la les te ta ton tes et ou mais donc or ni car pour par avec
    si
  `),
  en: words(`
    a able about across after all almost also am among an and any are as at be because been but by can
    cannot could dear did do does either else ever every for from get got had has have he her hers him
    his how however i if in into is it its just least let like likely may me might most must my neither
    no nor not of off often on only or other our own rather said say says she should since so some than
    that the their them then there these they this tis to too twas us wants was we were what when where
    which while who whom why will with would yet you your
  `),
};
