// The language that the player reads: one of thirty, by number, from English (0) to Hindi (29).
#pragma once

int getSelectPalace();
/// Changes it and tells everybody who shows texts: they hear "lang_changed", "update_language" and "functor_changed".
void CandleSelectLang(int language);
/// Where the language stands in the list that the player picks from, and which one stands there.
int RoleplayLangSelectPos();
int languageAt(int position);
/// Whether words are written with blanks between them.
bool languageHasSpaces();
