import { repairMisdecodedUtf8 } from '../stream/utf8'
import { joinHeadingContinuation, joinHeadingWithOrdinal, joinSplitNumberedTitle } from './rules/brokenHeadings'
import { mergeBrokenTableRows } from './rules/brokenRows'
import { closeHeaderRowBeforeSeparator, joinSeparatorAcrossLonePipe, mergeSplitSeparatorRows, mergeThreeLineRow, restoreLeadingPipe } from './rules/brokenTables'
import { spaceListDashes, splitDashAfterColon, splitDashItems } from './rules/dashes'
import { isolateGluedRule, separateDisclaimer, separateRuleFromHeading, tidyBlankLines } from './rules/dividers'
import { splitAdjacentPipes, splitAfterSeparatorRow, splitBeforeDateCell, splitBeforeDateRow, splitDoublePipeBeforeDate, splitDoublePipeSeparator, splitGluedRowAfterThreeCells, splitGluedRowsInLine, splitHeaderAndSeparatorLine, splitSeparatorFromRow, splitSpacedPipesBeforeSeparator } from './rules/gluedRows'
import { blankLineAfterHeading, breakBeforeInlineHeading, dropEmptyHeadings, promoteNumberedTitles, spaceHeadingMarks, spaceHeadingOrdinal, splitLongOrdinalHeading } from './rules/headings'
import { collapseDoublePipeLine, collapseDoublePipes, dropLonePipeLines, spacePipeBeforeFirstNumeral } from './rules/lonePipes'
import { brTagsToLineBreaks, collapseBoldLineBreaks, repairBoldLabels, stripStyleAttributes } from './rules/markup'
import { breakAfterSentenceEnd, breakBeforeInlineOrdinal, expandNumeralDotOrdinal, spaceOrdinalDots } from './rules/ordinals'
import { inOrder } from './rules/rule'
import { separateNumberedTitleAfterTable, separateTableFromFollowingTitle, splitTextGluedAfterRow, unwrapNumberedTitleRow } from './rules/textAfterTables'
import { dropEmptyHeadingBeforeTable, separateBoldFromTable, splitCaptionBeforeTableRow, splitLabelBeforeTableRow, splitTitleBeforeTableRow, splitTitleGluedToTable } from './rules/textBeforeTables'
import { aroundSoundTables } from './soundTables'

/** The first pass over a reply: it gives a table's rows their own lines. */
export const prepareAnswerMarkdown = inOrder(repairMisdecodedUtf8, aroundSoundTables(inOrder(
  brTagsToLineBreaks,
  repairBoldLabels,
  dropLonePipeLines,
  separateBoldFromTable,
  splitAdjacentPipes,
  splitDoublePipeSeparator,
  splitSpacedPipesBeforeSeparator,
  splitHeaderAndSeparatorLine,
  splitAfterSeparatorRow,
  splitGluedRowAfterThreeCells,
  splitBeforeDateRow,
)))

/** Turns an answer, whole or still growing, into markdown that renders as it was meant. Each step works on what those before it left: the order matters. */
export const normalizeAnswerMarkdown = aroundSoundTables(inOrder(
  // Stray marks, and what was broken over lines.
  brTagsToLineBreaks,
  spaceListDashes,
  dropLonePipeLines,
  dropEmptyHeadings,
  stripStyleAttributes,
  collapseDoublePipeLine,
  mergeBrokenTableRows,
  mergeSplitSeparatorRows,
  joinSplitNumberedTitle,
  spaceHeadingMarks,

  // Titles glued to tables, and rows glued to each other.
  splitTitleBeforeTableRow,
  separateBoldFromTable,
  splitCaptionBeforeTableRow,
  splitLabelBeforeTableRow,
  splitTitleGluedToTable,
  splitGluedRowsInLine,
  splitHeaderAndSeparatorLine,
  splitSpacedPipesBeforeSeparator,
  splitDoublePipeSeparator,
  splitAdjacentPipes,
  joinSeparatorAcrossLonePipe,
  restoreLeadingPipe,
  splitBeforeDateCell,
  splitBeforeDateRow,
  splitAfterSeparatorRow,
  splitDoublePipeBeforeDate,
  splitSeparatorFromRow,

  // Splitting leaves pieces, and joining them makes new joints.
  mergeBrokenTableRows,
  mergeSplitSeparatorRows,
  mergeThreeLineRow,
  closeHeaderRowBeforeSeparator,
  splitGluedRowAfterThreeCells,
  spacePipeBeforeFirstNumeral,
  collapseDoublePipes,
  splitDoublePipeSeparator,
  splitSpacedPipesBeforeSeparator,
  splitAdjacentPipes,
  joinSeparatorAcrossLonePipe,
  restoreLeadingPipe,
  splitBeforeDateCell,
  splitBeforeDateRow,
  splitGluedRowAfterThreeCells,
  collapseDoublePipes,
  splitDoublePipeSeparator,
  splitDoublePipeBeforeDate,
  splitAdjacentPipes,
  joinSeparatorAcrossLonePipe,
  restoreLeadingPipe,
  splitBeforeDateCell,

  // What follows a table.
  splitTextGluedAfterRow,
  unwrapNumberedTitleRow,
  separateNumberedTitleAfterTable,
  separateTableFromFollowingTitle,
  separateRuleFromHeading,
  isolateGluedRule,
  separateDisclaimer,

  // Headings, ordinals and items in the middle of a line.
  breakBeforeInlineHeading,
  spaceOrdinalDots,
  expandNumeralDotOrdinal,
  breakAfterSentenceEnd,
  breakBeforeInlineOrdinal,
  splitDashItems,
  splitDashAfterColon,
  joinHeadingWithOrdinal,

  // Tables once more, now that the text around them has its lines.
  splitTitleGluedToTable,
  splitLabelBeforeTableRow,
  splitAdjacentPipes,
  splitBeforeDateCell,
  splitDoublePipeBeforeDate,
  splitTextGluedAfterRow,
  unwrapNumberedTitleRow,
  separateNumberedTitleAfterTable,

  // Headings get their whole title and nothing else.
  joinHeadingContinuation,
  dropEmptyHeadings,
  dropEmptyHeadingBeforeTable,
  spaceHeadingOrdinal,
  blankLineAfterHeading,
  splitLongOrdinalHeading,
  promoteNumberedTitles,
  spaceHeadingMarks,
  splitTitleBeforeTableRow,
  dropEmptyHeadings,

  // What the steps above have left behind.
  tidyBlankLines,
  mergeBrokenTableRows,
  mergeSplitSeparatorRows,
  dropLonePipeLines,
  spaceListDashes,
  repairBoldLabels,
  collapseBoldLineBreaks,
))
