/*
 * Makes a NoteDraft the argument that UIMailPopupWrite is opened with.
 */
#pragma once
#include "features/social/mail/Letters.h"
#include "ui/panel/UIBasePanel.h"

template <>
struct OpenArgs<UIMailPopupWrite> : Takes<NoteDraft> {};
